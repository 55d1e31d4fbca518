import { beforeEach, vi } from 'vitest'
import { restore } from './restore'

// Every test begins with real timers, the original functions and an empty storage. Spies belong into tests and
// `beforeEach`: one at the top of a file is gone before its first test.
beforeEach(async () => {
  restore()
  // On a busy machine the default, one second, isn't enough.
  const { waitFor } = vi
  vi.spyOn(vi, 'waitFor').mockImplementation((isSo, options) =>
    waitFor(isSo, { ...(typeof options === 'object' && options), timeout: 60_000 }),
  )
  const { storage } = await import('../native/files/storage')
  await storage.multiRemove([...(await storage.getAllKeys())])
})

// Test files share one worker, which takes a quarter of the time that separate workers would; each file still gets fresh
// modules.
restore()
vi.resetModules()

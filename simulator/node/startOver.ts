import { vi } from 'vitest'

// Restores the global state between test files. They share one worker, which takes a quarter of the time that separate
// workers would; each file still gets fresh modules.
vi.useRealTimers()
vi.unstubAllGlobals()
vi.restoreAllMocks()
vi.resetModules()

import { expect, onTestFinished, test, vi } from 'vitest'
import { storage } from '../native/files/storage'
import { AppRestart } from './AppRestart'

test('the link that waits for a login survives a restart, also if the phone can’t delete it', async () => {
  await storage.setItem('link_after_restart', 'app://waiting')
  vi.spyOn(storage, 'removeItem').mockRejectedValueOnce(new Error('disk is full'))
  expect(await AppRestart.takeLink()).toBe('app://waiting')
})

test('the app restarts only once all words are stored', async () => {
  const stored = Promise.withResolvers<void>()
  onTestFinished(AppRestart.persistOnExit({ persist: () => stored.promise, resume: async () => {} }))
  const reload = vi.fn()
  vi.stubGlobal('location', { reload })
  const restarted = AppRestart.begin()
  await new Promise(setImmediate)
  expect(reload).not.toHaveBeenCalled()
  stored.resolve()
  await restarted
  expect(reload).toHaveBeenCalled()
})

test('the app restarts by itself only if nobody at all would lose something', () => {
  for (const loses of [false, true]) onTestFinished(AppRestart.preventWhile(() => loses))
  expect(AppRestart.isHarmless).toBe(false)
})

import { expect, test, vi } from 'vitest'
import { storage } from '../native/files/storage'
import { AppRestart } from './AppRestart'

test('the link that waits for a login survives a restart, also if the phone can’t delete it', async () => {
  await storage.setItem('link_after_restart', 'app://waiting')
  vi.spyOn(storage, 'removeItem').mockRejectedValueOnce(new Error('disk is full'))
  expect(await AppRestart.takeLink()).toBe('app://waiting')
})

import { expect, test, vi } from 'vitest'
import { storage } from '../native/files/storage'
import { HomeStyle } from './HomeStyleStore'
import { ApiClient } from './requests/ApiClient'

test('each account has its own choice, and a guest the default', async () => {
  const store = new HomeStyle(ApiClient)
  await store.setEnableGyroscope(false, '7')
  store.reset()
  await store.loadForUser('8')
  expect(store.enableGyroscope).toBe(true)
  await store.loadForUser('7')
  expect(store.enableGyroscope).toBe(false)
  const late = store.loadForUser('7')
  store.reset()
  await late
  expect(store.enableGyroscope).toBe(true)
  await store.loadForUser('7')
  vi.spyOn(storage, 'getItem').mockRejectedValue(new Error('disk'))
  await store.loadForUser('8')
  expect(store.enableGyroscope).toBe(false)
})

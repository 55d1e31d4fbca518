import { expect, test, vi } from 'vitest'
import { AppConfig } from '../../config/AppConfig'
import { storage } from '../../native/files/storage'
import type { StoredKey } from '../../native/files/storedKeys'
import { ServiceRegion } from './ServiceManager'

test.each<[string, Record<string, string>, isGlobal: boolean, row: 'China' | 'America', code?: string]>([
  ['nobody chose one', {}, false, 'China', '+86'],
  ['one was chosen', { app_service_key: 'America' }, false, 'America', '+1'],
  ['one was lent', { app_service_temp_key: 'America' }, false, 'America', '+1'],
  ['abroad one row of servers serves all', {}, true, 'America', '+86'],
  ['one without servers of its own has China’s', { app_service_key: 'NewZealand' }, false, 'China'],
])('the region when %s', async (_case, stored, isGlobal, row, code) => {
  AppConfig.API_HOST = {
    China: { ...AppConfig.API_HOST.China, prod: 'https://cn' },
    America: { ...AppConfig.API_HOST.America, prod: 'https://us' },
  }
  await storage.multiSet(Object.entries(stored) as [StoredKey, string][])
  const region = new ServiceRegion({ isGlobal, isDebug: false })
  await region.init()
  expect(region.getApiHost()).toBe(row === 'China' ? 'https://cn' : 'https://us')
  expect(region.getMobileCode()).toBe(code)
})

test('whoever waits for the region runs once, in order, also when storage fails', async () => {
  vi.spyOn(storage, 'getItem').mockRejectedValue(new Error('disk'))
  const region = new ServiceRegion({ isGlobal: false, isDebug: false })
  const ran: string[] = []
  region.afterServiceSet(() => ran.push('first'))
  region.afterServiceSet(() => ran.push('second'))
  expect([region.getApiHost(), ran]).toEqual(['', []])
  await region.init()
  region.afterServiceSet(() => ran.push('late'))
  region.setService('America')
  expect(ran).toEqual(['first', 'second', 'late'])
})

test.each([
  [null, 'test'],
  ['PROD', 'prod'],
  ['DEBUG', 'dev'],
])('a debug build with %s chosen talks to %s', async (stored, environment) => {
  if (stored) await storage.setItem('CustomEnvCacheKey', stored)
  const region = new ServiceRegion({ isGlobal: false, isDebug: true })
  expect(region.getEnv()).toBe('dev')
  await region.whenEnvReady()
  expect(region.getEnv()).toBe(environment)
})

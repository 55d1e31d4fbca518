import { expect, test } from 'vitest'
import { UserSession } from '../../src/services/account/UserCenter'
import { RequestLayer } from '../../src/services/requests/ApiClient'
import { ServiceRegion } from '../../src/services/requests/ServiceManager'
import { Sandbox } from '../Sandbox'
import { tinyWorld } from '../testing/tinyWorld'

test('the app’s own requests are understood: signed, encrypted, and as a query', async () => {
  const sandbox = new Sandbox({ world: tinyWorld })
  const region = new ServiceRegion({ isGlobal: true, isDebug: false })
  await region.init()
  const api = new RequestLayer({ region, fetch: sandbox.fetch, isNetConnected: () => true })
  new UserSession({ api, region, supportedLanguages: ['en-US'], systemLanguages: () => [] })
  const login = { clientId: 'app:1', source: 'app', params_encrypt: true }
  const device = await api.mutate<{ userId: number }>('/api/user/userToyDevice/authDeviceLoginEncrypt', login)
  expect(device.data).toMatchObject({ bound: true, defaultRoleId: 101 })
  const home = { userId: device.data!.userId, guest: true }
  expect((await api.query('/api/user/indexForGuest', home)).data).toMatchObject({
    remainDialogCount: 60,
  })
  const question = api.query('/api/user/getUserInfo', { params_encrypt: true })
  await expect(question).rejects.toMatchObject({ code: 401 })
  const catalogue = api.get('/api/badge/user/i18n/getList', { version: '1', page: 2, q: '月 亮' })
  expect((await catalogue).data).toMatchObject({ notModified: true })
})

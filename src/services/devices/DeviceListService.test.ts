import { expect, test } from 'vitest'
import { UserDevices } from './DeviceListService'

test.each([
  [
    'the phone itself isn’t listed',
    { dataList: [{ id: 'phone', flag: 'virtual_app' }, { id: 'pc', flag: 'virtual_pc' }, { id: 'badge' }] },
    ['pc', 'badge'],
  ],
  ['no list', { dataList: 'none' }, []],
  ['no data', undefined, []],
])('what the server says of the devices: %s', async (_case, data, ids) => {
  const devices = new UserDevices({ query: async () => ({ code: 0, data: data as never }) })
  expect((await devices.getTolviList()).map(({ id }) => id)).toEqual(ids)
})

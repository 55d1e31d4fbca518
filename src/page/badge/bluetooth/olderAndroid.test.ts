import { expect, onTestFinished, test, vi } from 'vitest'
import { openDevices } from '../../../../simulator/badge/testing/openDevices'
import { phoneStorage } from '../../../../simulator/native/files/storage'
import { location } from '../../../../simulator/phone/switches'
import { appEvents } from '../../../core/AppEvents'
import { wifi } from '../../../native/wifi'
import { BadgeProvision } from './BadgeProvision'

vi.mock('../../../../simulator/phone/address', () => ({
  address: new URLSearchParams(),
  isAndroid: true,
  androidVersion: 30,
  hasThreeKeys: false,
}))

test('badges are found once the phone’s location is on; its own Wi-Fi is known although it can’t look around', async () => {
  const { badge, soon } = await openDevices()
  await phoneStorage.setItem('permission:location', 'granted')
  location.turn(false)
  badge()
  const page = new BadgeProvision(() => {})
  onTestFinished(page.start())
  const { around } = page
  await soon(() => expect(around.missing).toBe('location'))
  location.turn(true)
  appEvents.emit('APP_STATE_CHANGE', 'active')
  await soon(() => expect(around).toMatchObject({ missing: undefined, devices: [expect.anything()] }))
  vi.spyOn(wifi, 'namesNearby').mockRejectedValue(new Error('Wi-Fi is off'))
  around.join(around.devices[0]!)
  await soon(() => expect(page).toMatchObject({ wifiLoading: false, networks: ['Lamplighter'] }))
})

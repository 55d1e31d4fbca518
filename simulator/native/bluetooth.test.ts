import { expect, test, vi } from 'vitest'
import { openBluetooth } from '../../src/native/bluetooth'

// Reports of the native Bluetooth module, mocked.

const host = vi.hoisted(() => ({
  startDeviceScan: vi.fn(async () => {}),
  stopDeviceScan: vi.fn(async () => {}),
}))
vi.mock('react-native-ble-plx', () => ({
  BleManager: class {
    startDeviceScan = host.startDeviceScan
    stopDeviceScan = host.stopDeviceScan
  },
  ScanMode: {},
  BleErrorCode: {},
}))

test('a badge is known by the name that it sends, or else by the one that the phone remembers', () => {
  const found = vi.fn()
  const bluetooth = openBluetooth()
  bluetooth.scan('service', found, () => {})
  const [, , report] = host.startDeviceScan.mock.lastCall as unknown as [unknown, unknown, typeof found]
  report(null, { id: '1', name: null, localName: 'Tolvi-1' })
  report(null, { id: '2', name: 'Tolvi-2', localName: null })
  bluetooth.close()
  expect(found.mock.calls).toEqual([[{ id: '1', name: 'Tolvi-1' }], [{ id: '2', name: 'Tolvi-2' }]])
})

import { beforeEach, expect, test, vi } from 'vitest'
import { wifi } from '../../src/native/wifi'

// Responses of the native Wi-Fi module, mocked.

const host = vi.hoisted(() => ({ reScanAndLoadWifiList: vi.fn(), loadWifiList: vi.fn() }))
vi.mock('react-native-wifi-reborn', () => ({ default: host }))

beforeEach(() => void vi.useFakeTimers())

test.each<[string, () => Promise<unknown>, string]>([
  ['it has looked around', async () => [{ SSID: '(hidden SSID)' }, { SSID: 'new' }], 'new'],
  ['it may not look so often', async () => 'It’s only allowed to scan 4 times per 2 minutes.', 'seen last'],
  ['its look was broken off', () => new Promise(() => {}), 'seen last'],
])('networks nearby: %s', async (_case, look, name) => {
  host.reScanAndLoadWifiList.mockImplementation(look)
  host.loadWifiList.mockResolvedValue([{ SSID: 'seen last' }])
  const names = wifi.namesNearby()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await names).toEqual([name])
})

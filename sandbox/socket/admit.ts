import { sandboxKeys } from '../../src/config/sandboxKeys'
import type { Device, Records } from '../Records'

const EXPECTED = {
  authorization: `Bearer ${sandboxKeys.socketBearer}`,
  source: 'ESP32',
  'chat-mode': 'esp_button',
  'biz-code': 'badge',
  'protocol-version': '1',
}

/** Returns the device that opens the chat socket, or the reason to refuse it. */
export function admit({ pathname, searchParams }: URL, records: Records): Device | string {
  if (pathname !== '/ws/dgw-secure') return 'no such path'
  const wrong = Object.entries(EXPECTED).find(([name, value]) => searchParams.get(name) !== value)
  if (wrong) return `${wrong[0]} is not as it must be`
  const device = records.devices.find(({ macId }) => macId === searchParams.get('device-id'))
  return device ?? 'device-id names no device; a phone from before a restart has to be reloaded'
}

import type { Trace } from '../../../src/native/host/trace'
import { address, isAndroid } from '../../phone/address'
import { localEntries } from '../files/localEntries'
import { uuid } from './uuid'

const KEY = 'phone:device-id'

/** Stored with the phone's data: deleting that makes it another device. */
function deviceId() {
  const id = localEntries.getItem(KEY) ?? uuid()
  try {
    localEntries.setItem(KEY, id)
  } catch {
    // The storage is full: the next start gets another id.
  }
  return id
}

const id = deviceId()
let server = ''

export const trace: Trace = {
  send(event, properties) {
    // A string body is sent as plain text, which needs no CORS preflight. The response is ignored.
    if (server && typeof document !== 'undefined')
      navigator.sendBeacon?.(server, JSON.stringify({ event, properties }))
  },
  setServer(url) {
    server = url
  },
  deviceId: () => id,
  // Android has several app stores: `?channel=` selects one.
  channel: () => (isAndroid ? (address.get('channel') ?? 'googleplay') : 'appstore'),
}

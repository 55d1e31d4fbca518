import type { Trace } from '../../../src/native/host/trace'
import { address, isAndroid } from '../../phone/address'
import { place } from '../files/storage'
import { uuid } from './uuid'

const KEY = 'phone:device-id'

/** Stays with the phone: a new phone is one whose storage was emptied. */
function deviceId() {
  const id = place.getItem(KEY) ?? uuid()
  try {
    place.setItem(KEY, id)
  } catch {
    // A full phone gets another one next time.
  }
  return id
}

const id = deviceId()
let server = ''

export const trace: Trace = {
  send(event, properties) {
    // Plain text needs no permission of the server, and nobody waits for the answer.
    if (server && typeof document !== 'undefined')
      navigator.sendBeacon?.(server, JSON.stringify({ event, properties }))
  },
  setServer(url) {
    server = url
  },
  deviceId: () => id,
  // Android has many stores: `?channel=` names another one.
  channel: () => (isAndroid ? (address.get('channel') ?? 'googleplay') : 'appstore'),
}

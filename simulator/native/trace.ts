import type { Trace } from '../../src/native/trace'
import { uuid } from './uuid'

const KEY = 'phone:device-id'

/** Stays with the phone: a new phone is one whose storage was emptied. */
function deviceId() {
  if (typeof localStorage === 'undefined') return 'node-phone'
  const id = localStorage.getItem(KEY) ?? uuid()
  localStorage.setItem(KEY, id)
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
  channel: () => 'simulator',
}

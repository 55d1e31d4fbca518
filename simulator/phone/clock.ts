import { MINUTE } from '../../src/core/time'
import { address } from './address'

/** Sets the phone's clock forward or back by a number of minutes: `?clock=20`, `?clock=-600`. */
export function installClock() {
  const ahead = Number(address.get('clock')) * MINUTE
  if (!ahead) return
  const realNow = Date.now
  Date.now = () => realNow() + ahead
  window.Date = new Proxy(Date, {
    construct: (RealDate, parts: []) => (parts.length ? new RealDate(...parts) : new RealDate(Date.now())),
  })
}

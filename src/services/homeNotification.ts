import { createLog } from '../core/log'
import { RemoteConfigCache } from './RemoteConfigCache'

const log = createLog('homeNotification')

const CONFIG = 'homeNotification'

const textOf = (value: unknown) => (typeof value === 'string' ? value.trim() : '')

/** The server sends an object, or the JSON text of one; anything else invites nobody. */
export function parseFanGroupNotification(value: unknown) {
  let notification = value
  try {
    if (typeof value === 'string') notification = JSON.parse(value)
  } catch {
    log.warn('the invitation is unreadable')
  }
  const { title, imageUrl } = Object(notification)
  return { title: textOf(title), imageUrl: textOf(imageUrl) }
}

/** The invitation to the fans' group: what it is called, and a picture of its code. */
export const fetchHomeNotification = async () =>
  parseFanGroupNotification((await RemoteConfigCache.requestConfigs([CONFIG]))[CONFIG])

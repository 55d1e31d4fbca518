import { createLog } from '../../core/log'
import { storage } from './storage'
import type { StoredKey } from './storedKeys'

const log = createLog('storedJson')

/**
 * What was stored as JSON; null when there is nothing. What can't be read, or is damaged, isn't there: the app goes on
 * without it.
 */
export async function storedJson(key: StoredKey): Promise<unknown> {
  try {
    return JSON.parse((await storage.getItem(key)) ?? 'null')
  } catch {
    // The error itself may quote what was stored.
    log.warn('a stored value is unreadable', { key })
    return null
  }
}

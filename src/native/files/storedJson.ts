import { createLog } from '../../core/log'
import { storage } from './storage'
import type { StoredKey } from './storedKeys'

const log = createLog('storedJson')

/** Reads a value that was stored as JSON. Returns null if it is missing, damaged or can't be read. */
export async function storedJson(key: StoredKey): Promise<unknown> {
  try {
    return JSON.parse((await storage.getItem(key)) ?? 'null')
  } catch {
    // Logged without the error, which may quote the stored value.
    log.warn('a stored value is unreadable', { key })
    return null
  }
}

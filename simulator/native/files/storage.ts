import type { KeyValueStorage } from '../../../src/native/files/storage'
import { address } from '../../phone/address'

/** The apps of the two markets are separate: each has its own storage. */
const PREFIX = `phone:${address.get('market') === 'china' ? 'china' : 'global'}:`

/** In characters. Android's storage has this limit; that of browsers is lower. */
const ROOM = 6 * 1024 * 1024

/** For Node, and for browsers without storage: lasts until the page closes. */
const memory = new Map<string, string>()
const inMemory = {
  getItem: (key: string) => memory.get(key) ?? null,
  setItem(key: string, value: string) {
    let size = key.length + value.length
    for (const [other, kept] of memory) if (other !== key) size += other.length + kept.length
    if (size > ROOM) throw new Error('database or disk is full (code 13 SQLITE_FULL)')
    memory.set(key, value)
  },
  removeItem: (key: string) => void memory.delete(key),
  keys: () => [...memory.keys()],
}
const inBrowser = {
  getItem: (key: string) => localStorage.getItem(key),
  setItem: (key: string, value: string) => localStorage.setItem(key, value),
  removeItem: (key: string) => localStorage.removeItem(key),
  keys: () => Object.keys(localStorage),
}
function mayKeep() {
  try {
    return typeof document !== 'undefined' && localStorage.length >= 0
  } catch {
    return false
  }
}
export const localEntries = mayKeep() ? inBrowser : inMemory

/** The app's own storage; the simulated system has entries without the prefix beside it. */
export const phoneStorage: KeyValueStorage<string> = {
  getItem: async key => localEntries.getItem(PREFIX + key),
  setItem: async (key, value) => localEntries.setItem(PREFIX + key, value),
  removeItem: async key => localEntries.removeItem(PREFIX + key),
  getAllKeys: async () =>
    localEntries
      .keys()
      .filter(key => key.startsWith(PREFIX))
      .map(key => key.slice(PREFIX.length)),
  async multiSet(pairs) {
    const before = pairs.map(([key]) => [key, localEntries.getItem(PREFIX + key)] as const)
    try {
      for (const [key, value] of pairs) localEntries.setItem(PREFIX + key, value)
    } catch (error) {
      for (const [key, value] of before)
        if (value === null) localEntries.removeItem(PREFIX + key)
        else localEntries.setItem(PREFIX + key, value)
      throw error
    }
  },
  async multiRemove(keys) {
    for (const key of keys) localEntries.removeItem(PREFIX + key)
  },
}

export const storage = phoneStorage as KeyValueStorage

import { hasFreeSpace, reportStorageFull } from '../../../src/native/files/StorageFullError'
import type { KeyValueStorage } from '../../../src/native/files/storage'
import { address } from '../../phone/address'
import { localEntries } from './localEntries'

/** The apps of the two markets are separate: each has its own storage. */
const PREFIX = `phone:${address.get('market') === 'china' ? 'china' : 'global'}:`

/** The app's own storage, and what the simulated system keeps for it. Other entries of the system have no prefix. */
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

/** A full disk can still be read, but neither changed nor emptied. */
const refuseIfFull =
  <Given extends unknown[]>(change: (...given: Given) => Promise<void>) =>
  async (...given: Given) => {
    if (!hasFreeSpace()) throw reportStorageFull(new Error('database or disk is full (code 13 SQLITE_FULL)'))
    return change(...given)
  }

export const storage = {
  ...phoneStorage,
  setItem: refuseIfFull(phoneStorage.setItem),
  removeItem: refuseIfFull(phoneStorage.removeItem),
  multiSet: refuseIfFull(phoneStorage.multiSet),
  multiRemove: refuseIfFull(phoneStorage.multiRemove),
} as KeyValueStorage

import AsyncStorage from '@react-native-async-storage/async-storage'
import { withStorageFullError } from './StorageFullError'
import type { StoredKey } from './storedKeys'

/**
 * Small values that survive a restart. A missing value is read as null. On a full phone all changes reject with
 * `StorageFullError`, also removals.
 */
export interface KeyValueStorage<Key extends string = StoredKey> {
  getItem(key: Key): Promise<string | null>
  setItem(key: Key, value: string): Promise<void>
  removeItem(key: Key): Promise<void>
  getAllKeys(): Promise<readonly Key[]>
  /** Writes either all pairs or none. */
  multiSet(pairs: [key: Key, value: string][]): Promise<void>
  multiRemove(keys: Key[]): Promise<void>
}

export const storage: KeyValueStorage = {
  getItem: key => AsyncStorage.getItem(key),
  setItem: (key, value) => withStorageFullError(() => AsyncStorage.setItem(key, value)),
  removeItem: key => withStorageFullError(() => AsyncStorage.removeItem(key)),
  getAllKeys: () => AsyncStorage.getAllKeys() as Promise<readonly StoredKey[]>,
  multiSet: pairs => withStorageFullError(() => AsyncStorage.multiSet(pairs)),
  multiRemove: keys => withStorageFullError(() => AsyncStorage.multiRemove(keys)),
}

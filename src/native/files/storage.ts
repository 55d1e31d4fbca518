import AsyncStorage from '@react-native-async-storage/async-storage'

/** Small values that survive a restart. A value that was never stored reads as null. */
export interface KeyValueStorage {
  getItem(key: string): Promise<string | null>
  setItem(key: string, value: string): Promise<void>
  removeItem(key: string): Promise<void>
  getAllKeys(): Promise<readonly string[]>
  /** Writes all or nothing. */
  multiSet(pairs: [key: string, value: string][]): Promise<void>
  multiRemove(keys: string[]): Promise<void>
}

export const storage: KeyValueStorage = {
  getItem: key => AsyncStorage.getItem(key),
  setItem: (key, value) => AsyncStorage.setItem(key, value),
  removeItem: key => AsyncStorage.removeItem(key),
  getAllKeys: () => AsyncStorage.getAllKeys(),
  multiSet: pairs => AsyncStorage.multiSet(pairs),
  multiRemove: keys => AsyncStorage.multiRemove(keys),
}

import { Paths } from 'expo-file-system'

/** Returns the free bytes of the phone's storage. */
export const freeSpace = (): number => Paths.availableDiskSpace

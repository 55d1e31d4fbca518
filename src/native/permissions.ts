import {
  getCameraPermissionsAsync,
  getMediaLibraryPermissionsAsync,
  requestCameraPermissionsAsync,
  requestMediaLibraryPermissionsAsync,
} from 'expo-image-picker'
// biome-ignore lint/correctness/useReactNativePlatformComponents: only Android's road below calls it.
import { type Permission as AndroidPermission, NativeModules, PermissionsAndroid } from 'react-native'
import { androidPermission } from './androidPermission'
import { isAndroid, systemVersion } from './platform'

/** "savePhotos" is for the oldest Androids alone: newer ones let every app add to the gallery. */
export type Permission =
  'camera' | 'photos' | 'savePhotos' | 'location' | 'bluetoothScan' | 'bluetoothConnect'

/**
 * "unavailable" is a phone that has no such permission: what it is for works without. "blocked" is one that the system
 * doesn't ask for any more.
 */
export type PermissionState = 'granted' | 'denied' | 'blocked' | 'unavailable'

export interface Permissions {
  check(permission: Permission): Promise<PermissionState>
  /** Shows the system's question where the system still asks it. */
  request(permission: Permission): Promise<PermissionState>
}

/** Bluetooth has permissions of its own since Android 12. */
const isUnknown = (permission: Permission) => permission.startsWith('bluetooth') && systemVersion < 31

const android: Permissions = {
  async check(permission) {
    if (isUnknown(permission)) return 'unavailable'
    const isGranted = await PermissionsAndroid.check(androidPermission(permission) as AndroidPermission)
    return isGranted ? 'granted' : 'denied'
  },
  async request(permission) {
    if (isUnknown(permission)) return 'unavailable'
    const name = androidPermission(permission) as AndroidPermission
    // Some phones ignore who asks for the precise place alone; people may give the approximate one only.
    const names =
      permission === 'location' ? [name, PermissionsAndroid.PERMISSIONS.ACCESS_COARSE_LOCATION] : [name]
    const answer = (await PermissionsAndroid.requestMultiple(names))[name]
    return answer === 'never_ask_again' ? 'blocked' : answer
  },
}

const stateOf = ({ granted, canAskAgain }: { granted: boolean; canAskAgain: boolean }): PermissionState => {
  // A part of the photos is enough: people choose it among them.
  if (granted) return 'granted'
  return canAskAgain ? 'denied' : 'blocked'
}

/** The host asks for the location; an older one leaves it to what needs it. */
const askHost = async (method: string): Promise<PermissionState> =>
  NativeModules.CommonRNModule?.[method]?.() ?? 'unavailable'

const ios: Permissions = {
  async check(permission) {
    if (permission === 'camera') return stateOf(await getCameraPermissionsAsync())
    if (permission === 'photos') return stateOf(await getMediaLibraryPermissionsAsync())
    return permission === 'location' ? askHost('checkLocationPermission') : 'unavailable'
  },
  async request(permission) {
    if (permission === 'camera') return stateOf(await requestCameraPermissionsAsync())
    if (permission === 'photos') return stateOf(await requestMediaLibraryPermissionsAsync())
    return permission === 'location' ? askHost('requestLocationPermission') : 'unavailable'
  },
}

export const permissions: Permissions = isAndroid ? android : ios

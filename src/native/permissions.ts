import {
  getCameraPermissionsAsync,
  getMediaLibraryPermissionsAsync,
  requestCameraPermissionsAsync,
  requestMediaLibraryPermissionsAsync,
} from 'expo-image-picker'
// biome-ignore lint/correctness/useReactNativePlatformComponents: only the Android branch below uses it.
import { type Permission as AndroidPermission, NativeModules, PermissionsAndroid } from 'react-native'
import { androidPermission } from './androidPermission'
import { isAndroid, systemVersion } from './platform'

/**
 * "savePhotos" adds to the gallery without seeing it: iPhones grant that alone, too ("Add Photos Only"). On Android only
 * the oldest versions need it: newer ones let every app add.
 */
export type Permission =
  'camera' | 'photos' | 'savePhotos' | 'location' | 'bluetoothScan' | 'bluetoothConnect'

/** "unavailable": this phone has no such permission, and needs none. "blocked": the system no longer asks the user. */
export type PermissionState = 'granted' | 'denied' | 'blocked' | 'unavailable'

export interface Permissions {
  check(permission: Permission): Promise<PermissionState>
  /** Shows the system's permission dialog, unless the system no longer asks. */
  request(permission: Permission): Promise<PermissionState>
}

/** The Bluetooth permissions exist since Android 12. */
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
    // Some phones ignore a request for the precise location alone. The user may still grant only the approximate one.
    const names =
      permission === 'location' ? [name, PermissionsAndroid.PERMISSIONS.ACCESS_COARSE_LOCATION] : [name]
    const answer = (await PermissionsAndroid.requestMultiple(names))[name]
    return answer === 'never_ask_again' ? 'blocked' : answer
  },
}

const stateOf = ({ granted, canAskAgain }: { granted: boolean; canAskAgain: boolean }): PermissionState => {
  // Includes access to selected photos only, which is enough.
  if (granted) return 'granted'
  return canAskAgain ? 'denied' : 'blocked'
}

/** Uses the host for the location permission. With an older host, the system asks when the location is first used. */
const askHost = async (method: string): Promise<PermissionState> =>
  NativeModules.CommonRNModule?.[method]?.() ?? 'unavailable'

const isForGallery = (permission: Permission) => permission === 'photos' || permission === 'savePhotos'

const ios: Permissions = {
  async check(permission) {
    if (permission === 'camera') return stateOf(await getCameraPermissionsAsync())
    if (isForGallery(permission))
      return stateOf(await getMediaLibraryPermissionsAsync(permission === 'savePhotos'))
    return permission === 'location' ? askHost('checkLocationPermission') : 'unavailable'
  },
  async request(permission) {
    if (permission === 'camera') return stateOf(await requestCameraPermissionsAsync())
    if (isForGallery(permission))
      return stateOf(await requestMediaLibraryPermissionsAsync(permission === 'savePhotos'))
    return permission === 'location' ? askHost('requestLocationPermission') : 'unavailable'
  },
}

export const permissions: Permissions = isAndroid ? android : ios

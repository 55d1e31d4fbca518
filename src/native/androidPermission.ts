import type { Permission } from './permissions'
import { systemVersion } from './platform'

const NAMES: Record<Permission, string> = {
  camera: 'CAMERA',
  photos: systemVersion >= 33 ? 'READ_MEDIA_IMAGES' : 'READ_EXTERNAL_STORAGE',
  savePhotos: 'WRITE_EXTERNAL_STORAGE',
  location: 'ACCESS_FINE_LOCATION',
  bluetoothScan: 'BLUETOOTH_SCAN',
  bluetoothConnect: 'BLUETOOTH_CONNECT',
}

/** Returns Android's name of a permission; that for photos depends on the version. */
export const androidPermission = (permission: Permission) =>
  `android.permission.${NAMES[permission]}` as const

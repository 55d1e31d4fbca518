import type { Permission } from '../../../native/permissions'
import { isAndroid, systemVersion } from '../../../native/platform'
import { Router } from '../../../navigation/Router'
import { PermissionManager } from '../../../services/PermissionManager'

/** Permissions for a Bluetooth scan. Before Android 12 (API level 31) that is the location. */
const NEEDED: Permission[] = systemVersion < 31 ? ['location'] : ['bluetoothScan', 'bluetoothConnect']

/** Opens the Bluetooth search for a badge that is offline, on Android only with the permissions for it. */
export async function searchForBadge(badge: { toySn: string; macId: string }): Promise<void> {
  if (isAndroid && !(await PermissionManager.checkMultiplePermission(NEEDED))) return
  // biome-ignore lint/plugin: Android's own question lies over everything until it is answered.
  Router.gotoPage('BluetoothSearchPage', badge)
}

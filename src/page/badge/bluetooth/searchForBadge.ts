import type { Permission } from '../../../native/permissions'
import { isAndroid, systemVersion } from '../../../native/platform'
import { Router } from '../../../navigation/Router'
import { PermissionManager } from '../../../services/PermissionManager'

/** What Android wants for a search; each version knows only its own. */
const NEEDED: Permission[] = systemVersion < 31 ? ['location'] : ['bluetoothScan', 'bluetoothConnect']

/** Leads to a badge that its servers don't reach. Android asks for what a search needs first; a refusal ends it. */
export async function searchForBadge(badge: { toySn: string; macId: string }): Promise<void> {
  if (isAndroid && !(await PermissionManager.checkMultiplePermission(NEEDED))) return
  // biome-ignore lint/plugin: Android's own question lies over everything until it is answered.
  Router.gotoPage('BluetoothSearchPage', badge)
}

import { isAndroid } from '../../../native/platform'
import { Router } from '../../../navigation/Router'
import { PermissionManager } from '../../../services/PermissionManager'

/** Leads to a badge that its servers don't reach. Android asks for what a search needs first; a refusal ends it. */
export async function searchForBadge(badge: { toySn: string; macId: string }): Promise<void> {
  const needed = ['location', 'bluetoothScan', 'bluetoothConnect'] as const
  if (isAndroid && !(await PermissionManager.checkMultiplePermission([...needed]))) return
  Router.gotoPage('BluetoothSearchPage', badge)
}

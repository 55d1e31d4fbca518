import { background } from '../../core/background'
import { ApplePendingReports } from './ApplePendingReports'
import { AppleSk2Transactions } from './AppleSk2Transactions'
import { GooglePlayBilling } from './GooglePlayBilling'

/** Has purchases credited that were paid but never reported: now, at each return to the app and at each login. */
export function finishPurchases() {
  ApplePendingReports.initialize()
  AppleSk2Transactions.initialize()
  GooglePlayBilling.initialize()
  background(GooglePlayBilling.restorePurchases(), 'restoring purchases')
}

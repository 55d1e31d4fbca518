import { background } from '../../core/background'
import { ApplePendingReports } from './ApplePendingReports'
import { AppleSk2Transactions } from './AppleSk2Transactions'
import { GooglePlayBilling } from './GooglePlayBilling'

/** Looks for purchases that were paid and never credited: now, and at every return and sign-in. */
export function finishPurchases() {
  ApplePendingReports.initialize()
  AppleSk2Transactions.initialize()
  GooglePlayBilling.initialize()
  background(GooglePlayBilling.restorePurchases(), 'restoring purchases')
}

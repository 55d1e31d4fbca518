import type { ScreenAlert } from '../../components/dialogs/ScreenAlert'
import { ifCertified } from '../../components/ifCertified'
import { NO_FIGURE } from '../../components/lists/noFigure'
import { PageStackTracker } from '../../navigation/PageStackTracker'
import { Router } from '../../navigation/Router'

/** The server tells money in yuan; whole cents are safe to count with. */
export const centsOf = (yuan: unknown): number => Math.round(Number(yuan) * 100) || 0

/** Nothing is no sum yet. */
export const yuanText = (cents: number | undefined): string =>
  cents === undefined ? NO_FIGURE : `¥${(cents / 100).toFixed(2)}`

/** Back to it where it is open already; it loads anew then. */
export function returnTo(name: 'MyYuanbaoPage' | 'IngotConvertPage') {
  if (PageStackTracker.getComponentId(name)) Router.runPopToAction(name)
  else Router.gotoPage(name)
}

/** Cash is for those whose real name is known. Who isn't yet reads why, is shown the way, and asks again later. */
export const gotoWithdrawal = (alert: ScreenAlert, reason: string): Promise<void> =>
  ifCertified(
    () => Router.gotoPage('YuanbaoWithdrawPage'),
    () => alert.promptRealName(reason),
  )

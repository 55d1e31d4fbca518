import type { ScreenAlert } from '../../components/dialogs/ScreenAlert'
import { ifCertified } from '../../components/ifCertified'
import { NO_FIGURE } from '../../components/lists/noFigure'
import { PageStackTracker } from '../../navigation/PageStackTracker'
import { Router } from '../../navigation/Router'

/** Converts the server's yuan to whole cents, which add up exactly. */
export const centsOf = (yuan: unknown): number => Math.round(Number(yuan) * 100) || 0

/** Undefined shows a placeholder. */
export const yuanText = (cents: number | undefined): string =>
  cents === undefined ? NO_FIGURE : `¥${(cents / 100).toFixed(2)}`

/** Returns to the page if it is already open, which reloads it; otherwise opens it. */
export function returnTo(name: 'MyYuanbaoPage' | 'IngotConvertPage') {
  if (PageStackTracker.getComponentId(name)) Router.runPopToAction(name)
  else Router.gotoPage(name)
}

/** Opens the withdrawal page for users with a verified real name. Others see `reason` and can go and verify it. */
export const gotoWithdrawal = (alert: ScreenAlert, reason: string): Promise<void> =>
  ifCertified(
    () => Router.gotoPage('YuanbaoWithdrawPage'),
    () => alert.promptRealName(reason),
  )

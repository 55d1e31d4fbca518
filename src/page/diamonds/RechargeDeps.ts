import { ProductAnalytics } from '../../analytics/ProductAnalytics'
import { MarketConfig } from '../../config/MarketConfig'
import { settings } from '../../config/settings'
import { isIOS } from '../../native/platform'
import { PageStackTracker } from '../../navigation/PageStackTracker'
import { Router } from '../../navigation/Router'
import { IdentifyService } from '../../services/account/IdentifyService'
import { UserCenter } from '../../services/account/UserCenter'
import { LoadingManager } from '../../services/LoadingManager'
import { ApplePendingReports } from '../../services/recharge/ApplePendingReports'
import { AppleSk2Transactions } from '../../services/recharge/AppleSk2Transactions'
import { GooglePlayBilling } from '../../services/recharge/GooglePlayBilling'
import { cardSheet, handToPaymentApp } from '../../services/recharge/handToPaymentApp'
import { InternationalRecharge } from '../../services/recharge/internationalRecharge'
import { RechargeChannel } from '../../services/recharge/RechargeChannel'
import { StorePriceSession } from '../../services/recharge/StorePriceSession'
import { appStore } from '../../services/recharge/shops'
import { WechatPayBridge } from '../../services/recharge/WechatPayBridge'
import { ApiClient } from '../../services/requests/ApiClient'
import { RemoteConfigCache } from '../../services/saved/RemoteConfigCache'

const isResultOpen = () => PageStackTracker.getTopPageName() === 'DiamondResultPage'

/** Dependencies of the diamond page; tests pass their own. */
export const phone = {
  isGlobal: MarketConfig.isGlobal,
  supportedPayments: MarketConfig.supportedPayments,
  /** iPhones in China can be configured to buy through the App Store. */
  buysInAppStore: isIOS && !MarketConfig.isGlobal && settings.chineseIphonesPay === 'appStore',
  api: ApiClient as Pick<typeof ApiClient, 'query' | 'mutate'>,
  session: UserCenter as Pick<typeof UserCenter, 'userId'>,
  identity: IdentifyService as Pick<typeof IdentifyService, 'queryResult'>,
  configs: RemoteConfigCache as Pick<typeof RemoteConfigCache, 'requestConfigs'>,
  channels: RechargeChannel,
  prices: StorePriceSession,
  international: new InternationalRecharge(ApiClient),

  googlePlay: GooglePlayBilling,
  appStore,
  /** Shared by all diamond pages: only one App Store purchase at a time. */
  appStoreCounter: { isBusy: false },
  appleReports: ApplePendingReports,
  appleTransactions: AppleSk2Transactions,
  wechat: WechatPayBridge,
  handToPaymentApp,
  stripe: cardSheet,

  overlay: () => new LoadingManager() as Pick<LoadingManager, 'show' | 'hide'>,
  gotoPage: Router.gotoPage,
  isResultOpen,
  /** Closes the result page if it is on top. */
  closeResult: () => {
    if (isResultOpen()) Router.runPopAction()
  },
  track: ProductAnalytics.track.bind(ProductAnalytics) as typeof ProductAnalytics.track,
}
export type RechargeDeps = typeof phone

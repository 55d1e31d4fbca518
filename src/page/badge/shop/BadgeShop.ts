import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { Linking } from 'react-native'
import { openAfter } from '../../../components/openAfter'
import { MarketConfig } from '../../../config/MarketConfig'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { appStack } from '../../../navigation/appStack'
import { Router } from '../../../navigation/Router'
import type { DeliveryAddress } from '../../../services/devices/DeliveryAddress'
import { keepLoaded } from '../../../services/keepLoaded'
import { type PayInfo, PayTool } from '../../../services/recharge/diamondOrders'
import { handToPaymentApp } from '../../../services/recharge/handToPaymentApp'
import { ApiClient } from '../../../services/requests/ApiClient'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { toast } from '../../../services/Toast'
import { purchaseLink } from './purchaseLink'

const log = createLog('BadgeShop')

/** Price of a badge in yuan; the server refuses an order with another one. */
export const PRICE = 198

const NO_LINK = '购买链接暂不可用，点击重试'

const addressText = ({ receiverName, receiverPhone, region, detailAddress }: DeliveryAddress) =>
  [receiverName, receiverPhone, region, detailAddress].join(' ')

/** Sells badges: in China by an order in the app, elsewhere through a shop on the web. */
export class BadgeShop {
  showPayActionSheet = false
  deliveryAddress?: DeliveryAddress = undefined
  payType: 'alipay' | 'wechatPay' = 'alipay'
  purchaseLink = ''
  readonly #life = new Scope()
  readonly #link = new LatestTask()
  #isOpening = false

  constructor() {
    makeAutoObservable(this, { deliveryAddress: observableRef }, { autoBind: true })
  }

  start() {
    this.#life.own(this.#link.cancel)
    this.#life.own(keepLoaded(() => this.purchaseLink || this.reappeared()))
    return this.#life.end
  }

  /** The configuration may have changed. */
  async reappeared() {
    if (MarketConfig.isGlobal) await this.loadPurchaseLink()
  }

  get loadingPurchaseLink() {
    return this.#link.isRunning
  }

  get buyButtonTitle() {
    if (!MarketConfig.isGlobal || this.purchaseLink) return FitStr('购买')
    return FitStr(this.loadingPurchaseLink ? '加载中...' : NO_LINK)
  }

  async loadPurchaseLink() {
    this.purchaseLink = ''
    await this.#link.run(
      async () => {
        const key = 'tolviPurchaseLink'
        const configs = await RemoteConfigCache.requestConfigs([key]).catch(error => {
          log.warn('the shop’s address is not known', { error })
          return {}
        })
        return purchaseLink(Object(configs)[key])
      },
      link => {
        this.purchaseLink = link
      },
    )
  }

  async onBuyPress() {
    if (!MarketConfig.isGlobal) {
      this.showPayActionSheet = true
      return
    }
    if (this.loadingPurchaseLink || this.#isOpening) return
    if (!this.purchaseLink) return this.loadPurchaseLink()
    this.#isOpening = true
    try {
      await Linking.openURL(this.purchaseLink)
    } catch (error) {
      log.warn('the shop did not open', { error })
      if (this.#life.isEnded) return
      runInAction(() => (this.purchaseLink = ''))
      toast(NO_LINK)
    } finally {
      this.#isOpening = false
    }
  }

  onSelectAddress() {
    Router.gotoPage('AddressFormPage', {
      address: this.deliveryAddress,
      onConfirm: address => runInAction(() => (this.deliveryAddress = address)),
    })
  }

  onPayClose() {
    this.showPayActionSheet = false
  }

  onSelectPayType(type: BadgeShop['payType']) {
    this.payType = type
  }

  async onPayConfirm() {
    const { deliveryAddress, payType } = this
    if (!deliveryAddress) return toast(t('tolviHardwareBuy.placeholder.please_select_delivery_address'))
    // Who is elsewhere by then isn't asked to pay: no page would tell them the result.
    const isStillThere = appStack.since()
    const order = async () => {
      const { data } = await ApiClient.mutate<PayInfo>('/api/badge/iosAudit/order/buy', {
        deliveryAddressInfo: addressText(deliveryAddress),
        price: PRICE,
        payTool: payType === 'alipay' ? PayTool.ALIPAY : PayTool.WECHAT,
        params_encrypt: true,
      })
      const { orderNo, payInfo } = data ?? {}
      if (!orderNo || !payInfo) return toast(t('tolviHardwareBuy.toast.order_creation_failed'))
      const { pay_info: forApp } = JSON.parse(payInfo)
      if (isStillThere() && (await handToPaymentApp(payType, forApp)))
        return { orderNo, payType, payInfo: forApp }
    }
    await openAfter(order, waiting => {
      this.onPayClose()
      Router.gotoPage('TolviOrderResultPage', waiting)
    })
  }
}

import { runInAction, when } from 'mobx'
import { ScreenAlert } from '../../components/dialogs/ScreenAlert'
import { openAfter } from '../../components/openAfter'
import { appEvents } from '../../core/AppEvents'
import { background } from '../../core/background'
import { Scope } from '../../core/Scope'
import { t } from '../../i18n/KeyedI18n'
import { visitBadgeShop } from '../../navigation/badgeShop'
import type { Screens } from '../../navigation/Screens'
import { RECOUNT_AFTER, Wallet } from '../../services/diamonds/Wallet'
import { keepLoaded } from '../../services/keepLoaded'
import { openOutside } from '../../services/openOutside'
import { type DiamondPackage, PACKAGE_CHANGED, type PayType } from '../../services/recharge/diamondOrders'
import { type Country, formatInternationalMoney } from '../../services/recharge/internationalRecharge'
import { isRefusal } from '../../services/requests/ApiResponse'
import { ServiceManager } from '../../services/requests/ServiceManager'
import { toast, toastError } from '../../services/Toast'
import { AppleCheckout } from './checkout/AppleCheckout'
import { GooglePlayCheckout } from './checkout/GooglePlayCheckout'
import { PaySheetCheckout } from './checkout/PaySheetCheckout'
import { QuotedCheckout } from './checkout/QuotedCheckout'
import { PackageLoader } from './PackageLoader'
import { formatPrice } from './priceTexts'
import { phone, type RechargeDeps } from './RechargeDeps'
import { RechargeModel } from './RechargeModel'
import { StorePriceLoader } from './StorePriceLoader'

/** The diamond page: the packages for sale, and a part for each way to pay. */
export class MyDiamondVM {
  readonly deps: RechargeDeps
  readonly model = new RechargeModel()
  /** The user who opened the page. Purchases for anyone else are refused. */
  readonly userId: string
  /** Ends when the page closes. */
  readonly life = new Scope()
  readonly alert = new ScreenAlert('MyDiamondPage')
  readonly #fromPage?: string
  readonly #overlay: ReturnType<RechargeDeps['overlay']>
  /** The user has tried to buy on this page. */
  #hasTried = false
  /** Diamonds were credited, but the user hasn't been told. Waits until the current purchase has ended. */
  #hasNews = false

  readonly storePrices = new StorePriceLoader(this)
  readonly packages = new PackageLoader(this)
  readonly googlePlay = new GooglePlayCheckout(this)
  readonly apple = new AppleCheckout(this)
  readonly quoted = new QuotedCheckout(this)
  readonly paySheet = new PaySheetCheckout(this)

  constructor({ fromPage }: Screens['MyDiamondPage'], deps: RechargeDeps = phone) {
    this.deps = deps
    this.userId = deps.session.userId()
    this.#fromPage = fromPage
    this.#overlay = deps.overlay()
    if (!deps.isGlobal) this.#write({ channel: 'china' })
  }

  start() {
    if (this.deps.isGlobal) this.life.own(this.storePrices.start())
    this.life.own(this.packages.end)
    this.life.own(this.storePrices.cancel)
    // A purchase may still be waiting for an answer when the page closes.
    this.life.own(this.#overlay.hide)
    this.life.own(appEvents.on('DIAMONDS_CREDITED', this.#credited))
    // Payment apps return here in the middle of a payment, for which the packages have to stay.
    const load = () => (this.model.isLoaded ? Wallet.refresh() : this.packages.initializeRecharge())
    this.life.own(keepLoaded(load, { isMissing: () => !this.model.isLoaded }))
    background(this.#fetchBanner(), 'loading the banner')
    return this.life.end
  }

  /** Reloads balance and packages: a payment may have completed on the other page. */
  reappeared() {
    void this.packages.initializeRecharge()
  }

  /**
   * Diamonds were credited late: a parent approved a purchase, or one that seemed to fail got through. Another
   * account's purchase is ignored. A toast appears only if the user tried to buy on this page, because the purchase may
   * be older; otherwise only the balance changes.
   */
  #credited = (userId = this.userId) => {
    if (userId !== this.userId) return
    this.googlePlay.forgetOrders()
    this.#hasNews = true
    if (!this.model.submitting) this.#tellNews()
  }

  #tellNews() {
    if (!this.#hasNews || this.life.isEnded) return
    this.#hasNews = false
    // The result page shows the success itself.
    if (this.#hasTried && !this.deps.isResultOpen()) toast(t('diamondResult.text.payment_successful'))
    const count = () => background(this.packages.refreshBalance(), 'count the diamonds')
    count()
    this.life.after(RECOUNT_AFTER, count)
  }

  fetchDiamondData: PackageLoader['fetchDiamondData'] = onError => this.packages.fetchDiamondData(onError)

  // Choosing

  onSelectPackage = ({ id }: DiamondPackage) => {
    const { isGlobal, isPaying } = this.model
    if (isGlobal && isPaying) return
    if (id !== this.model.selectedPackageId) this.quoted.reset()
    this.#write({ selectedPackageId: id })
    this.deps.track('product_selected', { entryPoint: 'recharge', productId: id })
  }

  onOpenCountryPicker = () => {
    const { showCountrySelector, isPaying, countries } = this.model
    if (showCountrySelector && !isPaying && countries.length) this.#write({ isPickingCountry: true })
  }

  onCloseCountryPicker = () => this.#write({ isPickingCountry: false })

  onSelectCountry = ({ countryCode }: Country) => {
    const { showCountrySelector, isPaying, isSettled, selectedCountryCode } = this.model
    if (!showCountrySelector || isPaying) return
    this.onCloseCountryPicker()
    if (countryCode === selectedCountryCode) return
    this.#write({ selectedCountryCode: countryCode })
    void (isSettled ? this.fetchDiamondData(toastError) : this.packages.retry())
  }

  /** The quoted price, or the package's own until there is a quote. */
  get selPriceStr(): string {
    const { model, quoted } = this
    return (
      (model.usesInternationalRecharge && formatInternationalMoney(quoted.quote)) ||
      formatPrice(model, model.selectedPackage)
    )
  }

  // Paying

  onRechargePress = async () => {
    const { model } = this
    // What the user has read: the server refuses the order if the price has changed.
    const one = model.selectedPackage
    if (!model.isReloading) return this.#recharge(one)
    const loaded = () => when(() => !model.loading).then(() => true)
    await openAfter(loaded, () => {
      const now = model.selectedPackage
      // Orders name the price, not the diamonds. Without packages the page tells that loading has failed.
      if (now && now.diamondCount !== one?.diamondCount)
        return toast(t('myDiamond.toast.the_price_or_diamond_amount'))
      return this.#recharge(one)
    })
  }

  async #recharge(one: DiamondPackage | undefined) {
    const { model, deps } = this
    if (!one) {
      if (!model.isGlobal) toast(t('myDiamond.toast.please_choose_diamond_package'))
      return
    }
    if (!model.canRecharge || model.isPaying || this.life.isEnded) return
    if (model.channel === 'china') return this.#rechargeInChina(one)
    if (!this.isSameUser()) return toast(t('myDiamond.toast.please_reopen_the_recharge_page'))
    if (!model.usesStorePayment) return this.quoted.prepare(one)
    const isGoogle = model.channel === 'google_play'
    const method = isGoogle ? 'google' : 'apple'
    deps.track('checkout_started', { entryPoint: 'recharge', productId: one.id, method })
    return isGoogle ? this.googlePlay.pay(one) : this.apple.pay(one)
  }

  #rechargeInChina(one: DiamondPackage) {
    return openAfter(this.deps.identity.queryResult, ({ isCertified }) => {
      if (!isCertified)
        return this.alert.promptRealName(t('myDiamond.text.according_to_relevant_national_regulatio'))
      if (this.deps.buysInAppStore) return this.apple.pay(one)
      this.#write({ payModalVisible: true })
    })
  }

  onPayModalCancel = () => this.#write({ payModalVisible: false })

  onPayModalConfirm = ({ type }: { type: PayType | '' }) => {
    const { isGlobal, submitting, selectedPackage } = this.model
    if (submitting || (isGlobal && type !== 'stripe')) return
    this.onPayModalCancel()
    if (isGlobal) void this.quoted.buy()
    else if (selectedPackage) void this.paySheet.pay(type, selectedPackage)
  }

  /** Runs one purchase at a time, under a blocking spinner. Shows its failure. */
  checkOut = async (work: () => Promise<unknown>) => {
    if (this.model.submitting || this.life.isEnded) return
    this.#hasTried = true
    this.#write({ submitting: true })
    this.#overlay.show()
    try {
      await work()
    } catch (error) {
      if (this.life.isEnded) return
      toastError(error)
      if (isRefusal(error, PACKAGE_CHANGED)) await this.fetchDiamondData()
    } finally {
      this.#write({ submitting: false })
      this.#overlay.hide()
      this.#tellNews()
    }
  }

  /**
   * Buys once earlier purchases are settled. Resolves with undefined, without buying, if one of them has just been
   * credited: most likely the user is trying to buy the same again.
   */
  buyAfter = async <Bought>(settled: Promise<unknown>, buy: () => Promise<Bought>) => {
    await settled
    this.mustBeSameUser()
    return this.#hasNews ? undefined : buy()
  }

  isSameUser = () => this.deps.session.userId() === this.userId

  /** Throws if the page has closed or another user has signed in. */
  mustBeSameUser = () => {
    if (this.life.isEnded || !this.isSameUser())
      throw new Error(t('myDiamond.toast.please_reopen_the_recharge_page'))
  }

  showResult = (order: Omit<Screens['DiamondResultPage'], 'fromPage'>) => {
    this.#hasNews = false
    this.deps.gotoPage('DiamondResultPage', { fromPage: this.#fromPage, ...order })
  }

  // Links

  onRecordsPress = () => this.deps.gotoPage('DiamondRecordsPage')

  onAgreementPress = () =>
    this.deps.gotoPage('WebPage', {
      url: ServiceManager.getPrivacyConfig().DIAMOND_SERVICE_AGREEMENT,
      title: this.model.isGlobal
        ? 'Value-Added Services Agreement'
        : t('myDiamond.title.tolvi_value_added_service_agreement'),
    })

  /** A banner without a link opens the badge shop. */
  onDiamondAdPress = () => {
    const { diamondRechargeAdLink: link } = this.model
    if (link) void openOutside(link)
    else visitBadgeShop()
  }

  async #fetchBanner() {
    const { diamondRechargeAd, diamondRechargeAdLink } = await this.deps.configs.requestConfigs(
      ['diamondRechargeAd', 'diamondRechargeAdLink'],
      { waitForNetwork: true },
    )
    this.#write({
      diamondRechargeAd: String(diamondRechargeAd ?? ''),
      diamondRechargeAdLink: String(diamondRechargeAdLink ?? ''),
    })
  }

  #write(fields: Partial<RechargeModel>) {
    runInAction(() => Object.assign(this.model, fields))
  }
}

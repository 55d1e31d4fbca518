import { runInAction } from 'mobx'
import { background } from '../../core/background'
import { LatestTask, type Wait } from '../../core/LatestTask'
import { t } from '../../i18n/KeyedI18n'
import { Wallet } from '../../services/diamonds/Wallet'
import { type DiamondPackageList, fetchPackages, PayTool } from '../../services/recharge/diamondOrders'
import { formatInternationalMoney } from '../../services/recharge/internationalRecharge'
import { NoAnswer } from '../../services/requests/ApiResponse'
import { toastError, toastLoadError } from '../../services/Toast'
import type { MyDiamondVM } from './MyDiamondVM'
import { storePriceOf } from './priceTexts'

type ErrorHandler = (error: unknown) => void

const unavailable = () => new Error(t('myDiamond.text.recharge_is_unavailable_please_try'))

/** Chooses the payment channel; loads the balance and the packages. */
export class PackageLoader {
  readonly #host: MyDiamondVM
  readonly #initialization = new LatestTask()
  readonly #load = new LatestTask()

  constructor(host: MyDiamondVM) {
    this.#host = host
  }

  end = () => {
    this.#initialization.cancel()
    this.#load.cancel()
  }

  retry = () => this.initializeRecharge(toastError)

  initializeRecharge = async (onError: ErrorHandler = toastLoadError): Promise<void> => {
    const { model, storePrices } = this.#host
    if (model.channel === 'china') return this.fetchDiamondData(onError)
    if (model.isPaying) return
    this.#load.cancel()
    storePrices.cancel()
    runInAction(() => {
      model.isSettled = false
      this.#begin()
    })
    try {
      await this.#initialization.run((_signal, wait) => this.#initialize(wait, onError))
    } catch (error) {
      runInAction(() => {
        model.packagesList = []
        model.selectedPackageId = null
        model.loadFailed = true
        model.loading = false
      })
      onError(this.#inWords(error))
    }
  }

  /** Loads balance and packages for the current channel. */
  fetchDiamondData = async (onError: ErrorHandler = toastLoadError): Promise<void> => {
    const { deps, model, storePrices } = this.#host
    const { isGlobal, selectedCountryCode } = model
    const tellBalance = Wallet.asking()
    storePrices.cancel()
    runInAction(() => this.#begin())
    try {
      const isNewest = await this.#load.run(
        () => this.#ask(selectedCountryCode),
        list => {
          tellBalance(list.availableDiamond)
          this.#take(list)
        },
      )
      if (!isNewest) return
      if (isGlobal) deps.track('paywall_load_result', { entryPoint: 'recharge', result: 'success' })
    } catch (error) {
      Wallet.refresh()
      runInAction(() => {
        model.loading = false
        model.loadFailed = true
        if (isGlobal) model.packagesList = []
      })
      if (isGlobal) deps.track('paywall_load_result', { entryPoint: 'recharge', result: 'failure' })
      onError(this.#inWords(error))
      return
    }
    await storePrices.load()
  }

  /**
   * Outside China the packages are hidden while loading, except those with a store's prices, which stay valid.
   */
  #begin() {
    const { model, quoted } = this.#host
    const { channel, packagesList } = model
    model.loading = true
    model.loadFailed = false
    if (!model.isGlobal) return
    if (packagesList.length) model.loadingPackages = packagesList
    const hasShopPrices =
      (channel === 'apple_iap' || channel === 'google_play') &&
      packagesList.some(one => storePriceOf(one, channel))
    if (!hasShopPrices) model.packagesList = []
    quoted.reset()
  }

  async #initialize(wait: Wait, onError: ErrorHandler) {
    const { deps, model, quoted } = this.#host
    const channel = await wait(deps.channels.getGlobalRechargeMode())
    runInAction(() => {
      model.channel = channel
      model.isSettled = true
      if (channel !== 'stripe') {
        model.isPickingCountry = false
        model.countries = []
        model.selectedCountryCode = undefined
        model.defaultCurrency = undefined
      }
      quoted.reset()
    })
    if (channel === 'google_play') {
      deps.googlePlay.initialize()
      background(deps.googlePlay.restorePurchases(), 'restoring purchases')
    }
    if (channel === 'stripe') {
      const { data } = await wait(deps.international.fetchCountries())
      const { countries = [], defaultSelectedCountryCode, defaultCurrency } = data ?? {}
      const find = (code?: string) => countries.find(({ countryCode }) => countryCode === code)
      // A retry keeps the chosen country.
      const chosen = find(model.selectedCountryCode) ?? find(defaultSelectedCountryCode)
      if (!chosen) throw unavailable()
      runInAction(() => {
        model.countries = countries
        model.defaultCurrency = defaultCurrency
        model.selectedCountryCode = chosen.countryCode
      })
    }
    await this.fetchDiamondData(onError)
  }

  async #ask(selectedCountryCode = ''): Promise<DiamondPackageList> {
    const { deps, model } = this.#host
    if (model.channel === 'google_play') return deps.googlePlay.getPackages()
    if (model.usesInternationalRecharge) {
      const { data = {} } = await deps.international.fetchInternationalPackages(selectedCountryCode)
      const isFitting =
        data.selectedCountryCode === selectedCountryCode && data.currency === model.selectedCountry?.currency
      if (!isFitting) throw unavailable()
      const packages = data.packageInfoList ?? []
      return {
        ...data,
        packageInfoList: packages.filter(
          one => formatInternationalMoney(one) && one.currency === data.currency,
        ),
      }
    }
    const params = model.channel === 'apple_iap' ? { payTool: PayTool.APPLE } : {}
    const { data } = await fetchPackages(deps.api, params)
    return data ?? {}
  }

  #take({ packageInfoList = [] }: DiamondPackageList) {
    const { model } = this.#host
    // Keeps the old App Store prices until the new ones are loaded.
    const prices = model.packagesList.flatMap(one => storePriceOf(one, 'apple_iap') ?? [])
    model.packagesList = packageInfoList.map(one => ({
      ...one,
      appleProduct: prices.find(({ productId }) => productId === one.applePurchaseId),
    }))
    if (!model.selectedPackage && (packageInfoList.length || model.isGlobal))
      model.selectedPackageId = packageInfoList[0]?.id ?? null
    model.loading = false
  }

  /** Updates the balance without touching the packages. */
  refreshBalance = async (): Promise<void> => {
    const tellBalance = Wallet.asking()
    const { availableDiamond } = await this.#ask(this.#host.model.selectedCountryCode)
    tellBalance(availableDiamond)
  }

  /** With Google Play all failures have the same message. */
  #inWords(error: unknown) {
    if (this.#host.model.channel !== 'google_play') return error
    const { message } = unavailable()
    return error instanceof NoAnswer ? new NoAnswer({ code: error.code, message }) : message
  }
}

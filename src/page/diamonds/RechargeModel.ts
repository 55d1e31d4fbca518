import { makeAutoObservable, observableRef } from 'mobx'
import type { DiamondPackage } from '../../services/recharge/diamondOrders'
import type { Country } from '../../services/recharge/internationalRecharge'
import type { RechargeMode } from '../../services/recharge/RechargeChannel'

export class RechargeModel {
  /** How diamonds are bought. Undefined outside China until the server has answered; kept while it is asked again. */
  channel?: 'china' | RechargeMode = undefined
  /** False while the channel is being determined. */
  isSettled = false
  packagesList: readonly DiamondPackage[] = []
  /** The previous packages, shown as placeholders while loading. */
  loadingPackages: readonly DiamondPackage[] = []
  selectedPackageId: DiamondPackage['id'] | null = null
  loading = false
  loadFailed = false
  /** App Store or Google Play is asked for its prices. */
  isAskingShop = false
  /** True during a purchase or a request for a quote. */
  submitting = false
  payModalVisible = false

  /** For card payments outside China. */
  countries: readonly Country[] = []
  defaultCurrency?: string = undefined
  selectedCountryCode?: string = undefined
  isPickingCountry = false

  diamondRechargeAd = ''
  diamondRechargeAdLink = ''

  constructor() {
    makeAutoObservable(this, {
      packagesList: observableRef,
      loadingPackages: observableRef,
      countries: observableRef,
    })
  }

  /** Changes the packages' prices; which packages there are is up to `PackageLoader`. */
  reprice(priced: (one: DiamondPackage) => DiamondPackage) {
    this.packagesList = this.packagesList.map(priced)
  }

  get isGlobal() {
    return this.channel !== 'china'
  }

  get usesStorePayment() {
    return this.channel === 'google_play' || this.channel === 'apple_iap'
  }

  /** Also true while the channel is unknown. */
  get usesInternationalRecharge() {
    return this.isGlobal && !this.usesStorePayment
  }

  get selectedPackage(): DiamondPackage | undefined {
    return this.packagesList.find(({ id }) => id === this.selectedPackageId)
  }

  get selectedCountry(): Country | undefined {
    return this.countries.find(({ countryCode }) => countryCode === this.selectedCountryCode)
  }

  /** Hidden if there is only one country, and it uses the default currency. */
  get showCountrySelector(): boolean {
    const [only, ...others] = this.countries
    const isNoChoice = only !== undefined && !others.length && only.currency === this.defaultCurrency
    return (this.isSettled || only !== undefined) && this.usesInternationalRecharge && !isNoChoice
  }

  /** The packages that are shown are asked for again. */
  get isReloading(): boolean {
    return this.loading && this.packagesList.length > 0
  }

  /** There are packages, and no newer request for them has failed. */
  get isLoaded(): boolean {
    return this.packagesList.length > 0 && !this.loadFailed
  }

  /** Package and country can't be changed while true. */
  get isPaying(): boolean {
    return this.submitting || this.payModalVisible
  }

  get canRecharge(): boolean {
    if (!this.packagesList.length || this.submitting) return false
    if (!this.isGlobal) return true
    return this.isSettled && !this.loading && !this.loadFailed && this.selectedPackage !== undefined
  }
}

import { makeAutoObservable, observableRef } from 'mobx'
import type { DiamondPackage } from '../../services/recharge/diamondOrders'
import type { Country, Quote } from '../../services/recharge/internationalRecharge'
import type { RechargeMode } from '../../services/recharge/RechargeChannel'

/** What the diamond page shows. */
export class RechargeModel {
  /** Through whom diamonds are bought; abroad the server has to say. While it's asked again the old one stands. */
  channel?: 'china' | RechargeMode = undefined
  /** The channel isn't in question. */
  isSettled = false
  packagesList: readonly DiamondPackage[] = []
  /** Stand in the place of those that are on their way. */
  loadingPackages: readonly DiamondPackage[] = []
  selectedPackageId: DiamondPackage['id'] | null = null
  loading = false
  loadFailed = false
  /** A purchase runs, or a part of one. */
  submitting = false
  payModalVisible = false

  /** For purchases by card abroad. */
  countries: readonly Country[] = []
  defaultCurrency?: string = undefined
  selectedCountryCode?: string = undefined
  isPickingCountry = false
  quote?: Quote = undefined

  diamondRechargeAd = ''
  diamondRechargeAdLink = ''

  constructor() {
    makeAutoObservable(this, {
      packagesList: observableRef,
      loadingPackages: observableRef,
      countries: observableRef,
      quote: observableRef,
    })
  }

  get isGlobal() {
    return this.channel !== 'china'
  }

  /** Google Play or App Store. */
  get usesStorePayment() {
    return this.channel === 'google_play' || this.channel === 'apple_iap'
  }

  /** Also as long as nobody knows better. */
  get usesInternationalRecharge() {
    return this.isGlobal && !this.usesStorePayment
  }

  get selectedPackage(): DiamondPackage | undefined {
    return this.packagesList.find(({ id }) => id === this.selectedPackageId)
  }

  get selectedCountry(): Country | undefined {
    return this.countries.find(({ countryCode }) => countryCode === this.selectedCountryCode)
  }

  /** One country with the usual currency is no choice. */
  get showCountrySelector(): boolean {
    const [only, ...others] = this.countries
    const isNoChoice = only !== undefined && !others.length && only.currency === this.defaultCurrency
    return this.isSettled && this.usesInternationalRecharge && !isNoChoice
  }

  /** Neither packages nor countries change under a purchase. */
  get isPaying(): boolean {
    return this.submitting || this.payModalVisible
  }

  get canRecharge(): boolean {
    if (!this.packagesList.length || this.submitting) return false
    if (!this.isGlobal) return true
    return this.isSettled && !this.loading && !this.loadFailed && this.selectedPackage !== undefined
  }
}

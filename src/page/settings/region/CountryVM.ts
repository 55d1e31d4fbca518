import { makeAutoObservable } from 'mobx'
import { type Service, Services } from '../../../config/Constants'
import { MarketConfig } from '../../../config/MarketConfig'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { LanguageKey } from '../../../i18n/texts'
import { Router } from '../../../navigation/Router'
import { AppRestart } from '../../../services/AppRestart'
import { UserCenter } from '../../../services/account/UserCenter'
import { ServiceManager } from '../../../services/requests/ServiceManager'
import { toastError } from '../../../services/Toast'

/**
 * Regions of the other market are left out: the account doesn't exist there, so the user couldn't sign in again to
 * switch back.
 */
const REGIONS: readonly Service[] = [MarketConfig.isGlobal ? Services.America : Services.China]

/** Gives storage and host time to store the new region. */
const RESTART_AFTER = SECOND

/** Switches the region: signs the user out and restarts the app. */
export class CountryVM {
  readonly regions = REGIONS
  readonly service = MarketConfig.isGlobal ? Services.America : ServiceManager.getService()
  /** The region that the dialog asks about. */
  targetService?: Service
  isAsking = false
  /** A legal document opened from the dialog covers the page; the dialog reopens when the page appears again. */
  #isReading = false

  constructor() {
    makeAutoObservable(this, { regions: false }, { autoBind: true })
  }

  choose(region: Service) {
    if (region === this.service) return
    this.targetService = region
    this.isAsking = true
  }

  close() {
    this.isAsking = false
  }

  read(document: 'USER_SERVICE_AGREEMENT' | 'LINK_TERMS_OF_SERVICE') {
    this.close()
    this.#isReading = true
    Router.runURIAction(ServiceManager.getPrivacyConfig()[document])
  }

  appeared() {
    if (this.#isReading) this.isAsking = true
    this.#isReading = false
  }

  async confirm(): Promise<void> {
    const region = this.targetService
    this.close()
    if (!region) return
    try {
      await UserCenter.cacheLanguage(LanguageKey.enUS)
    } catch (error) {
      return toastError(error)
    }
    UserCenter.logout()
    ServiceManager.setService(region)
    await new Scope().pause(RESTART_AFTER)
    await AppRestart.begin()
  }
}

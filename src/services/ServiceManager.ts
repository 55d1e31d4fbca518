import { type Service, Services } from '../config/Constants'
import { MarketConfig } from '../config/MarketConfig'
import type { PrivacyLinks } from '../config/PrivacyLinks'
import { createPrivacyLinks } from '../config/PrivacyLinks'
import { type Environment, type Region, settings } from '../config/settings'

/** Knows the service region and the environment, and turns them into addresses. */
export class ServiceRegion {
  #region: Service | '' = ''

  async init(): Promise<void> {
    this.#region ||= Services.China
  }

  getService(): Service | '' {
    return this.#region
  }

  getEnv(): Environment {
    return 'prod'
  }

  /** The API's base URL: scheme and host. Empty until the region is known. */
  getApiHost(): string {
    return this.#region && settings.apiHosts[this.#row()][this.getEnv()]
  }

  /** The whole address of the chat socket; the caller adds its query. */
  getWSHost(): string {
    return `${settings.socketHosts[this.#row()][this.getEnv()]}/ws/dgw-secure`
  }

  getPrivacyConfig(): PrivacyLinks {
    return createPrivacyLinks(MarketConfig.isGlobal ? 'en' : 'cn')
  }

  #row(): Region {
    return MarketConfig.isGlobal || this.#region === Services.America ? 'America' : 'China'
  }
}

export const ServiceManager = new ServiceRegion()

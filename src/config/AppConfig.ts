import { hostBuild } from '../native/hostBuild'
import { BuildFlags } from './BuildFlags'
import { settings } from './settings'

const IS_DEBUG = BuildFlags.IS_TEST_PACKAGE || hostBuild.isDebug

export const AppConfig = {
  /** Test servers, and switches for developers. */
  IS_DEBUG,
  /** Web domains whose pages may open inside the app. */
  WhiteDomains: IS_DEBUG ? [settings.testWebDomain, ...settings.webDomains] : settings.webDomains,
  /** Hosts outside the product: their replies have no envelope, and they get no session token. */
  RequestWhiteDomains: [settings.geolocationHost],
  MIRVANE_TAB_COMPONENT_ID: 'MIRVANE_TAB_COMPONENT_ID',
  H5_HOST: settings.webOrigin,
} as const

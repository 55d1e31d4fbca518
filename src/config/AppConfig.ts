import { hostBuild } from '../native/host/hostBuild'
import { BuildFlags } from './BuildFlags'
import { PRIVACY } from './PrivacyLinks'
import { type Region, settings } from './settings'

const { webOrigin, testWebOrigin, webDomains, appStorePages } = settings

/** True in a package for testers, and if the host's debug tool is switched on. */
const IS_DEBUG = BuildFlags.IS_TEST_PACKAGE || hostBuild.isDebug

const byRegion = <Value>(row: (region: Region) => Value) => ({ China: row('China'), America: row('America') })

/**
 * Values that are fixed when the script is built. Addresses are in tables: by region, then by environment or system.
 */
export const AppConfig = {
  IS_DEBUG,
  /** Web domains whose pages may open inside the app. */
  WhiteDomains: IS_DEBUG ? [new URL(testWebOrigin).host, ...webDomains] : webDomains,
  /** Hosts of other companies: their responses have no envelope, and they don't get the session token. */
  RequestWhiteDomains: [settings.geolocationHost],
  /** Component id of the root stack. */
  MIRVANE_TAB_COMPONENT_ID: 'MIRVANE_TAB_COMPONENT_ID',
  kAPPSIGNKEY_DEBUG: settings.signingKeys.debug,
  kAPPSIGNKEY_RELEASE: settings.signingKeys.release,
  API_HOST: settings.apiHosts,
  WS_HOST: settings.socketUrls,
  /** Addresses for analytics events. */
  SENSORS_URLS: settings.analyticsUrls,
  PRIVACY,
  APP_DOWNLOAD_URL: byRegion(region => ({ android: `${webOrigin}/download`, ios: appStorePages[region] })),
  /** Addresses that tell whether the stores have a newer host app. */
  APP_NATIVE_CHECK_URL: byRegion(() => ({
    android: `${webOrigin}/download/androidNativeCheck`,
    ios: `${webOrigin}/download/iosNativeCheck`,
  })),
}

import { hostBuild } from '../native/hostBuild'
import { BuildFlags } from './BuildFlags'
import { settings } from './settings'

const { webOrigin, testWebOrigin, webDomains, appStorePages, geolocationHost } = settings

/** A package for testers, or a host with its debug tool switched on. */
const IS_DEBUG = BuildFlags.IS_TEST_PACKAGE || hostBuild.isDebug

const downloads = (appStorePage: string) => ({ android: `${webOrigin}/download`, ios: appStorePage })

export const AppConfig = {
  IS_DEBUG,
  /** Web domains whose pages may open inside the app. */
  WhiteDomains: IS_DEBUG ? [new URL(testWebOrigin).host, ...webDomains] : webDomains,
  /** Hosts outside the product: their replies have no envelope, and they are told no session token. */
  RequestWhiteDomains: [geolocationHost],
  /** The component id of the root stack. */
  MIRVANE_TAB_COMPONENT_ID: 'MIRVANE_TAB_COMPONENT_ID',
  /** The product's web pages. */
  H5_HOST: webOrigin,
  APP_DOWNLOAD_URL: { China: downloads(appStorePages.China), America: downloads(appStorePages.America) },
  /** Tells whether the stores have a newer host app. */
  APP_NATIVE_CHECK_URL: {
    android: `${webOrigin}/download/androidNativeCheck`,
    ios: `${webOrigin}/download/iosNativeCheck`,
  },
}

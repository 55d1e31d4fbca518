import type { HostBuild } from '../../../src/native/host/hostBuild'
import { address } from '../../phone/address'

export const UPDATE_SERVER = 'https://updates.invalid'

/** Returns a deployment key for the update service: an unsigned token. */
function updateKey(app: string) {
  const platform = address.get('os') === 'android' ? 2 : 1
  return `.${btoa(JSON.stringify({ app, platform, type: 3 }))}.`
}

/** The global market is the default. */
const isChina = address.get('market') === 'china'

export const hostBuild: HostBuild = {
  version: '1.9.29',
  buildNumber: '1',
  market: {
    market: isChina ? 'china' : 'global',
    distribution: 'simulator',
    supportedPayments: isChina ? ['wechatPay', 'alipay'] : ['stripe'],
    supportsLanguageSwitch: !isChina,
    codePushEnabled: true,
    codePushAppName: 'Sorvik',
    codePushDeploymentKey: updateKey(isChina ? 'Quendra' : 'Sorvik'),
    codePushDomesticDeploymentKey: updateKey('Quendra'),
    // `scriptUpdates.ts` redirects requests to the sandbox.
    codePushServerUrl: UPDATE_SERVER,
  },
  /** `?debug`: a development build. */
  isDebug: address.has('debug'),
  // The sandbox serves app, API, socket, storage and pages from one origin.
  serverOrigin: typeof location === 'undefined' ? 'http://localhost:8080' : location.origin,
}

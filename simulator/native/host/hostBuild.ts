import type { HostBuild } from '../../../src/native/host/hostBuild'
import { address } from '../../phone/address'

export const UPDATE_SERVER = 'https://updates.invalid'

/** Names an app at the update service, as a token that nobody signed. */
function updateKey(app: string) {
  const platform = address.get('os') === 'android' ? 2 : 1
  return `.${btoa(JSON.stringify({ app, platform, type: 3 }))}.`
}

/** The phone is sold abroad unless its address says otherwise. */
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
    // `scriptUpdates.ts` beside this file leads it to the sandbox.
    codePushServerUrl: UPDATE_SERVER,
  },
  /** `?debug`: a phone of those who build the app. */
  isDebug: address.has('debug'),
  // App, API, socket, storage and pages come from one origin.
  serverOrigin: typeof location === 'undefined' ? 'http://localhost:8080' : location.origin,
}

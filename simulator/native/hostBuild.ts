import type { HostBuild } from '../../src/native/hostBuild'
import { address } from '../phone/address'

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
    codePushEnabled: false,
  },
  isDebug: false,
  // App, API, socket, storage and pages come from one origin.
  serverOrigin: typeof location === 'undefined' ? 'http://localhost:8080' : location.origin,
}

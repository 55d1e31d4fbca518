import type { HostBuild } from '../../src/native/hostBuild'

const page = typeof location === 'undefined' ? new URL('http://localhost:8080') : new URL(location.href)

/** The phone is sold abroad unless its address says `?market=china`. */
const isChina = page.searchParams.get('market') === 'china'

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
  serverOrigin: page.origin,
}

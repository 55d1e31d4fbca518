import { createAppStore } from '../../simulator/phone/AppStore'
import { createPlayStore } from '../../simulator/phone/PlayStore'
import { silentWhile } from '../../simulator/phone/silentWhile'
import { Scope } from '../../src/core/Scope'
import { SECOND } from '../../src/core/time'
import { MyDiamondVM } from '../../src/page/diamonds/MyDiamondVM'
import { phone as ownPhone, type RechargeDeps } from '../../src/page/diamonds/RechargeDeps'
import { PendingAppleReports } from '../../src/services/recharge/ApplePendingReports'
import { Sk2Transactions } from '../../src/services/recharge/AppleSk2Transactions'
import { PlayBilling } from '../../src/services/recharge/GooglePlayBilling'
import { InternationalRecharge } from '../../src/services/recharge/internationalRecharge'
import { RechargeChannels } from '../../src/services/recharge/RechargeChannel'
import { StorePrices } from '../../src/services/recharge/StorePriceSession'
import { answering } from '../../src/services/recharge/shops'
import { RequestLayer } from '../../src/services/requests/ApiClient'
import { RemoteConfigs } from '../../src/services/saved/RemoteConfigCache'
import type { Person } from '../Records'
import type { Sandbox } from '../Sandbox'
import type { dice } from './dice'

export const KINDS = ['Google Play', 'App Store', 'App Store, newer', 'App Store in China', 'card'] as const
export type Kind = (typeof KINDS)[number]

/** The phone's storage, which outlives the app. A crashed app can't write any more. */
class Memory {
  readonly #values = new Map<string, string>()

  open(life: Scope, onWritten = () => {}) {
    const whileAlive = async <Value>(use: () => Value) => {
      const value = life.isEnded ? undefined : use()
      return life.isEnded ? new Promise<never>(() => {}) : (value as Value)
    }
    return {
      getItem: (key: string) => whileAlive(() => this.#values.get(key) ?? null),
      setItem: (key: string, value: string) =>
        whileAlive(() => {
          this.#values.set(key, value)
          onWritten()
        }),
    }
  }
}

/** A phone that buys diamonds with an unreliable network and an app that may crash at any write. */
export class ShopPhone {
  /** Way to pay; changes apply after a restart. */
  kind: Kind
  readonly #sandbox: Sandbox
  readonly #roll: ReturnType<typeof dice>
  readonly #memory = new Memory()
  /** The app stores outlive a crash of the app. */
  readonly #shop = {
    apple: answering(silentWhile(() => this.isShopLost, createAppStore(new Memory().open(new Scope())))),
    google: answering(silentWhile(() => this.isShopLost, createPlayStore(new Memory().open(new Scope())))),
  }
  #app = new Scope()
  #deps?: RechargeDeps
  #page?: MyDiamondVM
  user!: Person
  #token = ''
  /** Turns random network faults and crashes off. */
  isReliable = false
  /** Makes the app store unresponsive. */
  isShopLost = false

  constructor(kind: Kind, sandbox: Sandbox, roll: ReturnType<typeof dice>) {
    this.kind = kind
    this.#sandbox = sandbox
    this.#roll = roll
  }

  get #isChinese() {
    return this.kind === 'App Store in China'
  }

  signIn(user: Person) {
    this.user = user
    this.#token = this.#sandbox.records.startSession(user)
  }

  approve = () => Promise.all([this.#shop.apple.approve(), this.#shop.google.approve()])

  /** The open diamond page; opens one if there is none. */
  get page(): MyDiamondVM {
    this.#page ??= this.#openPage()
    return this.#page
  }

  closePage() {
    this.#page?.life.end()
    this.#page = undefined
  }

  /** Ends the app in the middle of what it does, and starts it again. */
  restart() {
    this.end()
    this.#app = new Scope()
    this.#deps = this.#start()
  }

  end() {
    this.#app.end()
    this.closePage()
  }

  #start(): RechargeDeps {
    const app = this.#app
    const storage = this.#memory.open(app, () => {
      if (!this.isReliable && this.#roll(CRASHES)) this.restart()
    })
    const session = { userId: () => String(this.user.id) }
    const api = this.#connect(app)
    const shop = this.#shop.apple
    const isGoogle = this.kind === 'Google Play'
    const isApple = this.kind.startsWith('App Store')
    const googlePlay = new PlayBilling({ api, session, shop: isGoogle ? this.#shop.google : undefined })
    const appleReports = new PendingAppleReports({ api, session, storage, shop, isEnabled: isApple })
    const appleTransactions = new Sk2Transactions({ api, session, storage, shop, isEnabled: isApple })
    googlePlay.initialize()
    googlePlay.restorePurchases().catch(() => {})
    appleReports.initialize()
    appleTransactions.initialize()
    for (const service of [googlePlay, appleReports, appleTransactions]) app.own(service.end)
    const iosIapImpl = this.kind === 'App Store, newer' ? 'sk2' : 'sk1'
    return {
      ...ownPhone,
      isGlobal: !this.#isChinese,
      buysInAppStore: this.#isChinese,
      identity: { queryResult: async () => ({ isCertified: true }) },
      api,
      session,
      googlePlay,
      appStore: shop,
      appStoreCounter: { isBusy: false },
      appleReports,
      appleTransactions,
      international: new InternationalRecharge(api),
      configs: new RemoteConfigs(api),
      channels: new RechargeChannels({
        os: isApple ? 'ios' : 'android',
        nativeVersion: '1.0',
        channel: () => (isGoogle ? 'googleplay' : 'elsewhere'),
        configs: { requestConfigs: async () => ({ iosIapImpl }) as never },
        appStore: shop,
      }),
      prices: new StorePrices({
        isIOS: isApple,
        userId: session.userId,
        appState: () => 'active',
        isPaying: () => googlePlay.isPresenting,
      }),
      gotoPage: () => {},
    }
  }

  #openPage(): MyDiamondVM {
    const page = new MyDiamondVM({}, this.#deps!)
    page.start()
    return page
  }

  /** Returns an API client whose requests or responses are sometimes lost or late. */
  #connect(app: Scope) {
    const api = new RequestLayer({
      region: {
        afterServiceSet: run => run(),
        getApiHost: () => 'http://sandbox.invalid',
        isOnline: () => true,
      },
      isNetConnected: () => true,
      fetch: async (url, request) => {
        const fate = this.isReliable ? 'fine' : this.#roll(FATES)
        if (fate === 'late') await app.pause(this.#roll([1, 5, 40]) * SECOND)
        if (fate === 'unsent') throw new TypeError('Network request failed')
        const market = { 'app-market': this.#isChinese ? 'china' : 'global' }
        const headers = { ...(request.headers as Record<string, string>), ...market }
        const reply = await this.#sandbox.fetch(url, { ...request, headers })
        if (fate === 'unanswered') throw new TypeError('Network request failed')
        // The app has ended: its requests never settle.
        if (app.isEnded) await new Promise(() => {})
        return reply
      },
    })
    const nothing = () => ''
    api.setHeaderInfoProvider({
      getAuthToken: () => this.#token,
      getVersion: nothing,
      getDeviceId: nothing,
      getChannelFrom: nothing,
      getOSVersion: nothing,
      getLongitude: nothing,
      getLatitude: nothing,
      getLanguage: () => 'en-US',
      getTimeZone: nothing,
      getAppId: nothing,
      getCountry: nothing,
    })
    return api
  }
}

/** One write in eight crashes the app. */
const CRASHES = [true, ...Array<boolean>(7).fill(false)]

const FATES = [
  'fine',
  'fine',
  'fine',
  'fine',
  'fine',
  'fine',
  'fine',
  'late',
  'unsent',
  'unanswered',
] as const

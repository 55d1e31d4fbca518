import { expect, test, vi } from 'vitest'
import { appEvents } from '../../core/AppEvents'
import { DAY, HOUR, MINUTE, SECOND } from '../../core/time'
import { withoutNulls } from '../../core/withoutNulls'
import { STORAGE_IS_FULL, StorageFullError } from '../../native/files/StorageFullError'
import type { AppleIapHost, AppleTransaction } from '../../native/payments/appleIap'
import type { GooglePlayHost, PlayPurchase } from '../../native/payments/googlePlay'
import { getErrorMsg } from '../Toast'
import { classifyNotifyResponse, PendingAppleReports } from './ApplePendingReports'
import { classifyTransactionResponse, Sk2Transactions } from './AppleSk2Transactions'
import { fetchPackages } from './diamondOrders'
import { PlayBilling } from './GooglePlayBilling'
import { googlePayErrorMessage } from './googlePlayFailures'
import { formatInternationalMoney } from './internationalRecharge'
import { RechargeChannels } from './RechargeChannel'
import { isReportDue } from './reportRetries'
import { StorePrices } from './StorePriceSession'
import { shopAccount } from './shopAccount'
import { answering } from './shops'

test.each([
  ['USD', '499', 2, 'USD 4.99'],
  ['USD', '5', 2, 'USD 0.05'],
  ['USD', '000', 2, 'USD 0.00'],
  ['JPY', '0500', 0, 'JPY 500'],
  ['USD', '90071992547409931', 2, 'USD 900719925474099.31'],
  ['USD', 499, 2, ''],
  ['USD', '4.99', 2, ''],
  ['usd', '499', 2, ''],
  ['KWD', '4999', 3, ''],
])('%s %s with %s decimals is "%s"', (currency, amountMinor, currencyExponent, words) => {
  expect(formatInternationalMoney({ currency, amountMinor: amountMinor as string, currencyExponent })).toBe(
    words,
  )
})

test.each([
  ['Android from Google Play', 'android', 'googleplay', undefined, 'google_play'],
  ['Android from another store', 'android', 'elsewhere', undefined, 'stripe'],
  ['an iPhone, and no word from the server', 'ios', '', undefined, 'apple_iap'],
  ['an iPhone, and a damaged word', 'ios', '', '2.', 'apple_iap'],
  ['an iPhone that is new enough', 'ios', '', '2.9.0', 'apple_iap'],
  ['an iPhone that is just new enough', 'ios', '', '2.10', 'apple_iap'],
  ['an iPhone that is too old', 'ios', '', '2.11', 'stripe'],
])('%s', async (_case, os, channel, globalIosIapMinVersion, mode) => {
  const channels = new RechargeChannels({
    os: os as 'ios',
    nativeVersion: '2.10',
    channel: () => channel,
    configs: { requestConfigs: async () => ({ globalIosIapMinVersion }) as never },
    appStore: { supportsSk2: () => true },
  })
  expect(await channels.getGlobalRechargeMode()).toBe(mode)
})

test('a price that comes as text is the number that it spells', async () => {
  const packageInfoList = ['6.00', 6, '', undefined].map(price => ({ id: 1, price }))
  const api = { query: async () => ({ code: 0, data: { packageInfoList } as never }) }
  const { data } = await fetchPackages(api, {})
  expect(data?.packageInfoList?.map(({ price }) => price)).toEqual([6, 6, '', undefined])
})

test('the older a purchase, the seldomer it is reported', () => {
  const now = 100 * DAY
  const due = (age: number, sinceLast: number) => isReportDue(now - sinceLast, now - age, now)
  expect(isReportDue(undefined, now, now)).toBe(true)
  // The clock was wrong.
  expect(isReportDue(now + DAY, now, now)).toBe(true)
  expect([due(HOUR - 1, MINUTE), due(HOUR - 1, MINUTE - 1)]).toEqual([true, false])
  expect([due(HOUR, HOUR), due(HOUR, HOUR - 1)]).toEqual([true, false])
  expect([due(DAY, DAY), due(DAY, DAY - 1)]).toEqual([true, false])
})

test.each([
  [undefined, 'DELIVERED', 'RETRY'],
  [true, 'DELIVERED', 'RETRY'],
  [{}, 'DELIVERED', 'RETRY'],
  ['thanks', 'RETRY', 'RETRY'],
  [{ result: 'ALREADY_DELIVERED' }, 'DELIVERED', 'DELIVERED'],
  [{ result: 'REJECTED' }, 'REJECTED', 'REJECTED'],
  [{ result: 'LATER' }, 'RETRY', 'RETRY'],
  [{ result: null }, 'RETRY', 'RETRY'],
])('the server says %o: %s for an old receipt, %s for a transaction', (data, receipt, transaction) => {
  const reply = withoutNulls({ code: 0, data })
  expect(classifyNotifyResponse(reply)).toBe(receipt)
  expect(classifyTransactionResponse(reply).outcome).toBe(transaction)
})

type ReportsDeps = ConstructorParameters<typeof PendingAppleReports>[0]
type QueueDeps = Pick<ReportsDeps, 'api' | 'session' | 'storage'>

test('a phone that can’t be read for a moment loses no receipt', async () => {
  const kept = new Map<string, string>()
  let isBroken = false
  const reports = new PendingAppleReports({
    api: { mutate: () => Promise.reject(new Error('no network')) },
    session: { userId: () => '7' },
    storage: {
      getItem: async key => {
        if (isBroken) throw new Error('disk')
        return kept.get(key) ?? null
      },
      setItem: async (key, value) => void kept.set(key, value),
    },
    shop: {} as AppleIapHost,
    isEnabled: true,
  })
  const purchase = (id: string) => ({
    userId: '7',
    orderNo: id,
    channelNo: id,
    receiptData: 'receipt',
    transactionIdentifier: id,
  })
  await reports.save(purchase('first'))
  isBroken = true
  expect(await reports.save(purchase('second'))).toMatchObject({ orderNo: 'second' })
  isBroken = false
  await reports.save(purchase('third'))
  const list = JSON.parse(kept.get('key_global_apple_pending_reports_v1')!)
  expect(list.map(({ orderNo }: { orderNo: string }) => orderNo)).toEqual(['first', 'third'])
  reports.end()
})

test.each([
  ['is full', new StorageFullError('disk'), STORAGE_IS_FULL],
  ['fails', new Error('NSCocoaErrorDomain Code=513'), '出错了，请稍后重试~'],
])(
  'nobody pays in the App Store while the phone can’t remember the order: its storage %s',
  async (_case, fault, words) => {
    const startPurchase = vi.fn()
    const reports = new PendingAppleReports({
      api: { mutate: vi.fn() },
      session: { userId: () => '7' },
      storage: { getItem: async () => null, setItem: () => Promise.reject(fault) },
      shop: { startPurchase } as unknown as AppleIapHost,
      isEnabled: true,
    })
    const bought = reports.buy({ userId: '7', orderNo: '5', channelNo: 'A5' }, 'lamp')
    expect(getErrorMsg(await bought.catch(error => error))).toBe(words)
    expect(startPurchase).not.toHaveBeenCalled()
  },
)

test('a purchase that the App Store hands out for a new order is credited to its own', async () => {
  const finished: string[] = []
  const transactions = new Sk2Transactions({
    api: {
      mutate: async (_path, params) => {
        const data = params?.orderNo ? { result: 'REJECTED' } : { result: 'DELIVERED', orderNo: 'old' }
        return { code: 0, data: data as never }
      },
    },
    session: { userId: () => '7' },
    storage: { getItem: async () => null, setItem: async () => {} },
    shop: { sk2Finish: async id => void finished.push(id) } as AppleIapHost,
    isEnabled: true,
  })
  const bought = { transactionId: 1, jwsRepresentation: 'signed' }
  expect(await transactions.report(bought, { orderNo: 'new' })).toEqual({
    outcome: 'DELIVERED',
    orderNo: 'old',
  })
  expect(finished).toEqual(['1'])
})

test('a full phone that can’t forget a finished purchase still reports the next one', async () => {
  const finished = { done: { firstReportedAt: 1, lastAttemptAt: 1 } }
  const reported = vi.fn(async () => ({ code: 0, data: { result: 'DELIVERED' } as never }))
  const transactions = new Sk2Transactions({
    api: { mutate: reported },
    session: { userId: () => '7' },
    storage: {
      getItem: async () => JSON.stringify(finished),
      setItem: () => Promise.reject(new StorageFullError('disk')),
    },
    shop: {
      supportsSk2: () => true,
      sk2GetUnfinished: async () => [{ transactionId: 'lamp', jwsRepresentation: 'signed' }],
      sk2Finish: async () => {},
      addSk2TransactionListener: () => () => {},
    } as unknown as AppleIapHost,
    isEnabled: true,
  })
  await transactions.flush()
  expect(reported).toHaveBeenCalledOnce()
})

/** The queues of unreported purchases, each with a way to buy. */
const queues: Record<string, (deps: QueueDeps) => { buy(id: string): unknown; end(): void }> = {
  'the App Store’s older interface'(deps) {
    const reports = new PendingAppleReports({ ...deps, shop: {} as AppleIapHost, isEnabled: true })
    reports.initialize()
    const buy = async (id: string) => {
      const order = { userId: '7', orderNo: id, channelNo: id }
      await reports.report(await reports.save({ ...order, receiptData: id, transactionIdentifier: id }))
    }
    return { buy, end: reports.end }
  },
  'the App Store’s newer interface'(deps) {
    const unfinished: AppleTransaction[] = []
    const shop = {
      supportsSk2: () => true,
      sk2GetUnfinished: async () => unfinished,
      sk2Finish: async () => void unfinished.pop(),
      addSk2TransactionListener: () => () => {},
    } as unknown as AppleIapHost
    const transactions = new Sk2Transactions({ ...deps, shop, isEnabled: true })
    transactions.initialize()
    const buy = (id: string) => {
      unfinished.push({ transactionId: id, jwsRepresentation: id })
      return transactions.report(unfinished.at(-1)!)
    }
    return { buy, end: transactions.end }
  },
  'Google Play'(deps) {
    const purchases: PlayPurchase[] = []
    let hear = (_purchase: PlayPurchase) => {}
    const shop = {
      getPurchases: async () => purchases,
      onPurchase(listener: typeof hear) {
        hear = listener
        return () => {}
      },
    } as GooglePlayHost
    const billing = new PlayBilling({ ...deps, api: { query: vi.fn(), ...deps.api }, shop })
    billing.initialize()
    const buy = (id: string) => {
      const account = { accountId: shopAccount('7'), profileId: id }
      purchases.push({ ...account, status: 'purchased', purchaseToken: id, productIds: [id] })
      hear(purchases.at(-1)!)
    }
    return { buy, end: billing.end }
  },
}

test.each(Object.entries(queues))(
  'a purchase whose report got lost is reported again a minute later, however long an older one has waited: %s',
  async (_shop, open) => {
    vi.useFakeTimers()
    const kept = new Map<string, string>()
    const reported: string[] = []
    const { buy, end } = open({
      api: {
        async mutate(_path, params) {
          reported.push(JSON.stringify(params).includes('"new"') ? 'new' : 'old')
          throw new Error('no network')
        },
      },
      session: { userId: () => '7' },
      storage: {
        getItem: async key => kept.get(key) ?? null,
        setItem: async (key, value) => void kept.set(key, value),
      },
    })
    void buy('old')
    await vi.advanceTimersByTimeAsync(HOUR)
    reported.length = 0
    void buy('new')
    await vi.advanceTimersByTimeAsync(2 * MINUTE)
    expect(reported.filter(id => id === 'new').length).toBeGreaterThan(1)
    end()
  },
)

test.each(Object.entries(queues).filter(([shop]) => shop !== 'Google Play'))(
  'a purchase that was first reported by a phone whose clock was a month behind isn’t given up at the first answer: %s',
  async (_shop, open) => {
    vi.useFakeTimers()
    const kept = new Map<string, string>()
    const answer = vi.fn(async () => ({ code: 0, data: { result: 'PROCESSING' } as never }))
    const { buy, end } = open({
      api: { mutate: answer },
      session: { userId: () => '7' },
      storage: {
        getItem: async key => kept.get(key) ?? null,
        setItem: async (key, value) => void kept.set(key, value),
      },
    })
    answer.mockRejectedValueOnce(new Error('no network'))
    void buy('lamp')
    await vi.advanceTimersByTimeAsync(0)
    vi.setSystemTime(Date.now() + 31 * DAY)
    await vi.advanceTimersByTimeAsync(2 * MINUTE)
    const before = answer.mock.calls.length
    expect(before).toBeGreaterThan(1)
    vi.setSystemTime(Date.now() + 2 * DAY)
    await vi.advanceTimersByTimeAsync(2 * MINUTE)
    expect(answer.mock.calls.length).toBeGreaterThan(before)
    end()
  },
)

test.each(Object.entries(queues))(
  'what was paid is reported as soon as who has paid it signs in again, or comes back: %s',
  async (_shop, open) => {
    vi.useFakeTimers()
    const kept = new Map<string, string>()
    const answer = vi.fn(() => Promise.reject(new Error('no network')))
    let userId = '8'
    const { buy, end } = open({
      api: { mutate: answer },
      session: { userId: () => userId },
      storage: {
        getItem: async key => kept.get(key) ?? null,
        setItem: async (key, value) => void kept.set(key, value),
      },
    })
    const signIn = () => {
      userId = '7'
      appEvents.emit('USER_INFO_UPDATED')
      appEvents.emit('login_success')
    }
    const comeBack = () => appEvents.emit('APP_STATE_CHANGE', 'active')
    void buy('lamp')
    for (const arrive of [signIn, comeBack]) {
      await vi.advanceTimersByTimeAsync(2 * HOUR)
      answer.mockClear()
      arrive()
      await vi.advanceTimersByTimeAsync(0)
      expect(answer).toHaveBeenCalled()
    }
    end()
  },
)

test('an order in Google Play that is paid already isn’t paid again', async () => {
  const product = { googlePurchaseId: 'lamp', productVersion: 1 }
  const account = { obfuscatedAccountId: shopAccount('7'), obfuscatedProfileId: 'profile' }
  const order = { ...product, ...account, orderNo: '5', payChannelOrderNo: 'G5', paymentState: 'SUCCESS' }
  const billing = new PlayBilling({
    api: { query: vi.fn(), mutate: async () => ({ code: 0, data: order as never }) },
    session: { userId: () => '7' },
    shop: {
      getPurchases: async () => [] as PlayPurchase[],
      onPurchase: () => () => {},
    } as unknown as GooglePlayHost,
  })
  expect(await billing.pay({ id: 1, ...product }, 'request')).toEqual({ status: 'purchased', orderNo: '5' })
  billing.end()
})

test('a shop that never answers is no shop after fifteen seconds', async () => {
  vi.useFakeTimers()
  const shop = {
    getProducts: () => new Promise(() => {}),
    getPurchases: () => new Promise(() => {}),
    onPurchase: () => () => {},
  } as unknown as GooglePlayHost
  const deps = { api: {} as never, session: { userId: () => '7' }, shop: answering(shop) }
  const billing = new PlayBilling(deps)
  const asked = [billing.queryProducts(['diamonds']), billing.creditEarlierPurchases()]
  const failures = Promise.all(asked.map(answer => answer.catch(googlePayErrorMessage)))
  await vi.advanceTimersByTimeAsync(15 * SECOND)
  expect(new Set(await failures)).toEqual(new Set(['无法连接谷歌支付，请检查网络后重试']))
  billing.end()
})

test('a shop’s prices hold as long as one user stays in the app', () => {
  let userId = '7'
  let state = 'active'
  const appState = () => state
  const prices = new StorePrices({ isIOS: true, userId: () => userId, appState, isPaying: () => false })
  const move = (next: string) => {
    state = next
    appEvents.emit('APP_STATE_CHANGE', next)
    return prices.currentPriceSession()
  }
  const first = prices.currentPriceSession()
  expect(first).toBeDefined()
  expect([move('inactive'), move('active')]).toEqual([first, first])
  expect([move('background'), move('inactive')]).toEqual([undefined, undefined])
  const second = move('active')
  expect(second).toBeDefined()
  expect(second).not.toBe(first)
  userId = '8'
  expect(prices.currentPriceSession()).not.toBe(second)
})

test('on Android a shop’s own sheet, which covers the app, takes no prices away', () => {
  let isPaying = true
  const prices = new StorePrices({
    isIOS: false,
    userId: () => '7',
    appState: () => 'active',
    isPaying: () => isPaying,
  })
  const first = prices.currentPriceSession()
  const leave = () => {
    appEvents.emit('APP_STATE_CHANGE', 'background')
    appEvents.emit('APP_STATE_CHANGE', 'active')
    return prices.currentPriceSession()
  }
  expect(leave()).toBe(first)
  isPaying = false
  expect(leave()).not.toBe(first)
})

import { prices } from '../prices'
import type { Texts } from '../world/types'

/** Money in the smallest unit of its currency. */
export interface Money {
  currency: string
  minor: number
  /** Decimal places: 0 or 2. */
  exponent: 0 | 2
}

export interface Package {
  id: number
  diamonds: number
  tag?: Texts
  /** Cents by currency; whole units where a currency has no cents. */
  prices: Record<string, number>
}

const { currencies, china, global } = prices.packages
const WITHOUT_CENTS = ['JPY', 'KRW']

export const COUNTRIES = [
  { countryCode: 'US', currency: 'USD' },
  { countryCode: 'AU', currency: 'AUD' },
  { countryCode: 'CA', currency: 'CAD' },
  { countryCode: 'EU', currency: 'EUR' },
  { countryCode: 'JP', currency: 'JPY' },
  { countryCode: 'KR', currency: 'KRW' },
  { countryCode: 'HK', currency: 'HKD' },
  { countryCode: 'SG', currency: 'SGD' },
]

const FAVOURITE = { en: 'Most loved', zh: '最受欢迎', es: 'Favorito', ja: '一番人気', ko: '인기 최고' }
const TAGS: Record<number, Texts> = {
  12: FAVOURITE,
  22: FAVOURITE,
  26: { en: 'Best value', zh: '最划算', es: 'Mejor precio', ja: '一番お得', ko: '최고 혜택' },
}

/** What the market sells. */
export const packagesOf = (isGlobal: boolean): Package[] =>
  isGlobal
    ? global.map(([id, diamonds, ...amounts]) => ({
        id,
        diamonds,
        tag: TAGS[id],
        prices: Object.fromEntries(currencies.map((currency, index) => [currency, amounts[index]!])),
      }))
    : china.map(([id, diamonds, yuan]) => ({ id, diamonds, tag: TAGS[id], prices: { CNY: yuan * 100 } }))

export const moneyOf = ({ prices }: Package, currency: string): Money => ({
  currency,
  minor: prices[currency]!,
  exponent: WITHOUT_CENTS.includes(currency) ? 0 : 2,
})

/** As a number: "4.99". */
export const amountOf = ({ minor, exponent }: Money): number => minor / 10 ** exponent

/** What the app shops call a package. */
export const productOf = ({ id }: Package) => `diamonds.${id}`

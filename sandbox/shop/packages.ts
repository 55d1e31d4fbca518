import { prices } from '../prices'
import type { Texts } from '../world/types'

/** An amount in the smallest unit of its currency. */
export interface Money {
  currency: string
  minor: number
  /** Number of decimal places. */
  exponent: 0 | 2
}

export interface Package {
  id: number
  diamonds: number
  tag?: Texts
  /** By currency, in its smallest unit. */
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

/** Returns the packages sold in China or elsewhere. */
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

/** Returns the amount as a decimal number, such as 4.99. */
export const amountOf = ({ minor, exponent }: Money): number => minor / 10 ** exponent

/** Returns the product id in the app stores. */
export const productOf = ({ id }: Package) => `diamonds.${id}`

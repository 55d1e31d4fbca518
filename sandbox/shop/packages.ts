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

const CURRENCIES = ['USD', 'AUD', 'CAD', 'EUR', 'JPY', 'KRW', 'HKD', 'SGD']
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

const abroad = (id: number, diamonds: number, amounts: number[], tag?: Texts): Package => ({
  id,
  diamonds,
  tag,
  prices: Object.fromEntries(CURRENCIES.map((currency, index) => [currency, amounts[index]!])),
})
const atHome = (id: number, diamonds: number, yuan: number, tag?: Texts): Package => ({
  id,
  diamonds,
  tag,
  prices: { CNY: yuan * 100 },
})

const FAVOURITE = { en: 'Most loved', zh: '最受欢迎', es: 'Favorito', ja: '一番人気', ko: '인기 최고' }

/** What the market sells. */
export const packagesOf = (isGlobal: boolean): Package[] =>
  isGlobal
    ? [
        abroad(21, 100, [99, 149, 139, 99, 150, 1500, 800, 148]),
        abroad(22, 550, [499, 799, 699, 499, 800, 7500, 3800, 698], FAVOURITE),
        abroad(23, 1150, [999, 1499, 1399, 999, 1500, 15_000, 7800, 1398]),
        abroad(24, 2400, [1999, 2999, 2799, 1999, 3000, 30_000, 15_800, 2798]),
        abroad(25, 6200, [4999, 7999, 6999, 4999, 8000, 75_000, 38_800, 6998], { en: '+8%', zh: '+8%' }),
        abroad(26, 12_800, [9999, 15_999, 13_999, 9999, 15_000, 149_000, 78_800, 13_998], {
          en: '+12%',
          zh: '+12%',
        }),
      ]
    : [atHome(11, 60, 6), atHome(12, 300, 30, FAVOURITE), atHome(13, 680, 68), atHome(14, 1280, 128)]

export const moneyOf = ({ prices }: Package, currency: string): Money => ({
  currency,
  minor: prices[currency]!,
  exponent: WITHOUT_CENTS.includes(currency) ? 0 : 2,
})

/** As a number: "4.99". */
export const amountOf = ({ minor, exponent }: Money): number => minor / 10 ** exponent

/** What the app shops call a package. */
export const productOf = ({ id }: Package) => `diamonds.${id}`

import { uuid } from '../../native/host/uuid'
import type { ApiClient } from '../requests/ApiClient'
import { fetchPackages, type InternationalPrice, orderPackage, PayTool } from './diamondOrders'

export interface Country {
  countryCode: string
  currency: string
}

interface CountryList {
  countries?: Country[]
  defaultSelectedCountryCode?: string
  defaultCurrency?: string
}

export interface QuoteRequest {
  userId: string
  packageId: number | string
  selectedCountryCode: string
  clientRequestId: string
}

/** A price guaranteed until `expiresAt`. */
export interface Quote extends InternationalPrice {
  quoteId: string
  packageId: number | string
  selectedCountryCode: string
  diamondCount?: number
  expiresAt?: string
}

/** Returns an idempotency key: the server counts requests with the same id once. */
export const newRequestId = (prefix: 'quote' | 'buy' | 'google') => `${prefix}_${uuid()}`

const payTool = PayTool.STRIPE

/** Diamonds paid by card, priced by country. */
export class InternationalRecharge {
  readonly #api: Pick<typeof ApiClient, 'query' | 'mutate'>

  constructor(api: Pick<typeof ApiClient, 'query' | 'mutate'>) {
    this.#api = api
  }

  fetchCountries = () => this.#api.query<CountryList>('/api/badge/diamond/country/list', {})

  fetchInternationalPackages = (selectedCountryCode: string) =>
    fetchPackages(this.#api, { selectedCountryCode, payTool })

  createInternationalQuote = (request: QuoteRequest) =>
    this.#api.query<Quote>('/api/badge/diamond/diamondPackage/quote', {
      ...request,
      payTool,
      params_encrypt: true,
    })

  buyInternationalPackage = (userId: string, quote: Quote, clientRequestId: string) =>
    orderPackage(this.#api, {
      userId,
      packageId: quote.packageId,
      selectedCountryCode: quote.selectedCountryCode,
      quoteId: quote.quoteId,
      clientRequestId,
      payTool,
    })
}

/** Formats a price like "USD 4.99"; returns '' if a field is missing or malformed. */
export function formatInternationalMoney(price: InternationalPrice | undefined): string {
  const { currency, amountMinor, currencyExponent } = price ?? {}
  if (!/^[A-Z]{3}$/.test(currency ?? '') || (currencyExponent !== 0 && currencyExponent !== 2)) return ''
  if (typeof amountMinor !== 'string' || !/^\d+$/.test(amountMinor)) return ''
  const digits = amountMinor.replace(/^0+(?=\d)/, '').padStart(currencyExponent + 1, '0')
  const amount = currencyExponent ? `${digits.slice(0, -2)}.${digits.slice(-2)}` : digits
  return `${currency} ${amount}`
}

import { FitStr } from '../../i18n/SourceTextI18n'
import type { Country } from '../../services/recharge/internationalRecharge'

// Source texts. Countries and currencies that aren't listed are shown by their code.
const COUNTRIES: Record<string, string> = {
  US: '美国',
  AU: '澳大利亚',
  CA: '加拿大',
  EU: '欧盟',
  JP: '日本',
  KR: '韩国',
  HK: '香港',
  SG: '新加坡',
}
const CURRENCIES: Record<string, string> = {
  USD: '美元',
  AUD: '澳元',
  CAD: '加元',
  EUR: '欧元',
  JPY: '日元',
  KRW: '韩元',
  HKD: '港币',
  SGD: '新加坡元',
}

export const countryName = ({ countryCode }: Country) =>
  COUNTRIES[countryCode] ? FitStr(COUNTRIES[countryCode]) : countryCode

/** "Australian dollar · AUD". */
export const currencyName = ({ currency }: Country) =>
  CURRENCIES[currency] ? `${FitStr(CURRENCIES[currency])} · ${currency}` : currency

/** "Australia · AUD", with the last word, the dot and the code on one line. */
export const countryLabel = (country: Country | undefined) =>
  country ? `${countryName(country)}\u00a0·\u00a0${country.currency}` : ''

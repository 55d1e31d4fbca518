import { BuildFlags } from '../src/config/BuildFlags'
import { sandboxKeys } from '../src/config/sandboxKeys'
import { sandboxSettings } from '../src/config/sandboxSettings'
import { isRecord } from '../src/core/isRecord'

/** Values that only debug builds use. */
const FOR_DEBUGGING = /^(dev|debug|test)/
/** In all the sandbox's addresses, also in those that don't depend on where it runs. */
const HOST = 'sandbox.invalid'

/** What a text has to be, in words and as a pattern. */
type Form = [words: string, pattern: RegExp]

/** The first form that fits the sandbox's text counts for the deployment's. */
const FORMS: Form[] = [
  ['an address without a path, such as "https://api.example"', /^https?:\/\/[^\s/?#@]+$/],
  ['an address that begins with "https://"', /^https?:\/\/[^\s/?#@]+(\/\S*)?$/],
  ['an address that begins with "wss://"', /^wss?:\/\/[^\s/?#@]+(\/\S*)?$/],
  ['an e-mail address', /^[^\s@]+@[^\s@]+$/],
  ['the name of a host, such as "api.example"', /^[^\s/?#@]+\.[^\s/?#@]+$/],
  ['64 hexadecimal digits', /^[\da-f]{64}$/i],
  ['a text of 16 characters', /^\S{16}$/],
  ['a text of 12 characters', /^\S{12}$/],
]

/** Forms that the sandbox's text doesn't show. */
const OWN_FORMS: Record<string, Form> = {
  badgeShop: ['"app" or "web"', /^(app|web)$/],
  chineseIphonesPay: ['"appStore" or "paySheet"', /^(appStore|paySheet)$/],
  'updates.originUrl': [
    'an address such as "https://updates.example/codePush/originInfo"',
    /^https:\/\/[^\s/?#@]+\.[^\s/?#@]+\/codePush\/originInfo$/,
  ],
}

function kind(value: unknown) {
  if (Array.isArray(value)) return 'a list'
  return isRecord(value) ? 'an object' : typeof value === 'string' ? 'a text' : 'another value'
}

export interface Shortcomings {
  /** Sentences about names that don't exist, and about values of the wrong kind or form. */
  mistakes: string[]
  /** Names such as "googleClientIds.prod" of settings that the deployment leaves to the sandbox. */
  missing: string[]
  /** The same for addresses, and for keys that the servers check: without them the app doesn't work. */
  needed: string[]
}

/** Compares a deployment's settings with all that exist. */
export function shortcomings(own: unknown): Shortcomings {
  const found: Shortcomings = { mistakes: [], missing: [], needed: [] }
  const compare = (given: unknown, expected: unknown, place: string) => {
    const at = (name: string) => (place ? `${place}.${name}` : name)
    if (kind(given) !== kind(expected)) found.mistakes.push(`${place || 'All'} has to be ${kind(expected)}.`)
    else if (Array.isArray(given))
      for (const [i, one] of given.entries()) compare(one, (expected as unknown[])[0], at(`${i}`))
    else if (typeof given === 'string') {
      const [words, pattern] = OWN_FORMS[place] ?? FORMS.find(([, form]) => form.test(String(expected))) ?? []
      if (!pattern?.test(given) && words) found.mistakes.push(`${place} has to be ${words}.`)
    } else if (isRecord(given) && isRecord(expected)) {
      for (const name of Object.keys(given))
        if (!Object.hasOwn(expected, name)) found.mistakes.push(`${at(name)} doesn't exist.`)
      for (const [name, value] of Object.entries(expected)) {
        if (Object.hasOwn(given, name)) compare(given[name], value, at(name))
        else if (value !== '' && (BuildFlags.IS_TEST_PACKAGE || !FOR_DEBUGGING.test(name))) {
          const isAddress = JSON.stringify(value).includes(HOST)
          const isNeeded = isAddress || at(name).split('.')[0]! in sandboxKeys
          found[isNeeded ? 'needed' : 'missing'].push(at(name))
        }
      }
    }
  }
  compare(own, sandboxSettings(`http://${HOST}`), '')
  return found
}

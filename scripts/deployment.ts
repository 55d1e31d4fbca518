import { sandboxSettings } from '../src/config/sandboxSettings'
import { isRecord } from '../src/core/isRecord'

/** Values that only debug builds use. */
const FOR_DEBUGGING = /^(dev|debug|test)/
const SANDBOX = 'http://sandbox'

function kind(value: unknown) {
  if (Array.isArray(value)) return 'a list'
  return isRecord(value) ? 'an object' : typeof value === 'string' ? 'a text' : 'another value'
}

export interface Shortcomings {
  /** Sentences about names that don't exist, and about values of the wrong kind. */
  mistakes: string[]
  /** Names such as "apiHosts.China" of settings that the deployment leaves to the sandbox. */
  missing: string[]
  /** Those among them that contain the sandbox's address: the app would send requests there. */
  addresses: string[]
}

/** Compares a deployment's settings with all that exist. */
export function shortcomings(own: unknown): Shortcomings {
  const found: Shortcomings = { mistakes: [], missing: [], addresses: [] }
  const compare = (given: unknown, expected: unknown, place: string) => {
    if (kind(given) !== kind(expected)) found.mistakes.push(`${place || 'All'} has to be ${kind(expected)}.`)
    else if (isRecord(given) && isRecord(expected)) {
      const at = (name: string) => (place ? `${place}.${name}` : name)
      for (const name of Object.keys(given))
        if (!Object.hasOwn(expected, name)) found.mistakes.push(`${at(name)} doesn't exist.`)
      for (const [name, value] of Object.entries(expected)) {
        if (Object.hasOwn(given, name)) compare(given[name], value, at(name))
        else if (value !== '' && !FOR_DEBUGGING.test(name)) {
          found.missing.push(at(name))
          if (/\/\/sandbox\b/.test(JSON.stringify(value))) found.addresses.push(at(name))
        }
      }
    }
  }
  compare(own, sandboxSettings(SANDBOX), '')
  return found
}

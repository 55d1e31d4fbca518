import { HOUR, SECOND } from '../src/core/time'
import { randomText } from './randomText'

/** The address of a medium, by itself or in a JSON text. */
const MEDIUM = /https?:\/\/[^/\s"]+\/(media|storage)\/[^\s"\\?#]+/g

/** Such an address holds for a while, and is another one in each answer. */
const signed = (address: string) =>
  `${address}?Expires=${Math.floor((Date.now() + HOUR) / SECOND)}&Signature=${randomText()}`

/** What the servers say: null for what has no value, and the addresses of media signed anew, as real ones do. */
export const toJson = (value: unknown): string =>
  JSON.stringify(value, (_name, inner) =>
    typeof inner === 'string' ? inner.replace(MEDIUM, signed) : (inner ?? null),
  )

import { HOUR, SECOND } from '../src/core/time'
import { randomText } from './randomText'

/** Matches URLs of media, alone or within JSON text. */
const MEDIUM = /https?:\/\/[^/\s"]+\/(media|storage)\/[^\s"\\?#]+/g

/** Returns the URL with an expiry time and a new signature. */
const signed = (address: string) =>
  `${address}?Expires=${Math.floor((Date.now() + HOUR) / SECOND)}&Signature=${randomText()}`

/** Returns a response's JSON as the real servers send it: with null for undefined, and with newly signed URLs. */
export const toJson = (value: unknown): string =>
  JSON.stringify(value, (_name, inner) =>
    typeof inner === 'string' ? inner.replace(MEDIUM, signed) : (inner ?? null),
  )

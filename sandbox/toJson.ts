import { HOUR, SECOND } from '../src/core/time'
import { randomText } from './randomText'

/** Matches URLs of media, alone or within JSON text. */
const MEDIUM = /https?:\/\/[^/\s"]+\/(media|storage)\/[^\s"\\?#]+/g

/**
 * Returns a response's JSON as the real servers send it: with null for undefined, and with newly signed URLs.
 *
 * @param lasts milliseconds until the URLs expire
 */
export function toJson(value: unknown, lasts = HOUR): string {
  const signed = (address: string) =>
    `${address}?Expires=${Math.floor((Date.now() + lasts) / SECOND)}&Signature=${randomText()}`
  return JSON.stringify(value, (_name, inner) =>
    typeof inner === 'string' ? inner.replace(MEDIUM, signed) : (inner ?? null),
  )
}

/** True if a URL was signed, and has expired. */
export const hasExpired = ({ searchParams }: URL): boolean =>
  searchParams.has('Expires') && Number(searchParams.get('Expires')) * SECOND <= Date.now()

import { isRecord } from '../../core/isRecord'
import { MINUTE, SECOND } from '../../core/time'
import { serverNow } from '../requests/serverNow'
import { utcInstant } from './DateUtil'
import { isOfSignature } from './ImageUrlUtil'

function nameOf(piece: string) {
  const raw = piece.split('=', 1)[0]!.replaceAll('+', ' ')
  try {
    return decodeURIComponent(raw).toLowerCase()
  } catch {
    return raw.toLowerCase()
  }
}

/** True for parameters of the signature, including its expiry time. */
const isSignedAnew = (piece: string) => nameOf(piece) === 'expires' || isOfSignature(nameOf(piece))

function parse(url: string) {
  const [address = '', query = ''] = url
    .trim()
    .split('#', 1)[0]!
    .split(/\?(.*)/s)
  return { address, pieces: query.split('&').filter(Boolean) }
}

/** Returns the part of an address that stays the same when the server signs it again. */
export function withoutSignature(url: unknown): string {
  if (typeof url !== 'string') return ''
  const { address, pieces } = parse(url)
  const lasting = pieces.filter(piece => !isSignedAnew(piece))
  return lasting.length ? `${address}?${lasting.sort().join('&')}` : address
}

/** Returns when a signed address expires, in milliseconds; NaN if it doesn't say. */
function endOf(url: string): number {
  const { pieces } = parse(url)
  const read = (name: RegExp) =>
    pieces
      .find(piece => name.test(nameOf(piece)))
      ?.split('=')
      .at(-1)
  const end = read(/^expires$/)
  if (end !== undefined) return Number(end) * SECOND
  // Other signatures contain the time of signing and a lifetime in seconds.
  const signedAt = utcInstant(read(/^x-\w+-date$/)?.replace(/z$/i, ''))
  return signedAt + Number(read(/^x-\w+-expires$/)) * SECOND
}

/** True if the address is valid for another minute, or has no expiry time. */
const holds = (url: string) => !(endOf(url) < serverNow() + MINUTE)

/**
 * Matches a text that is nothing but an address with a query: user text may contain question marks, and JSON text
 * addresses.
 */
const WITH_QUERY = /^https?:\/\/[^\s"?#]+\?[^\s"]+$/i

function addressesIn(value: unknown): string[] {
  if (typeof value === 'string') return WITH_QUERY.test(value) ? [value] : []
  if (Array.isArray(value)) return value.flatMap(addressesIn)
  return isRecord(value) ? Object.values(value).flatMap(addressesIn) : []
}

const changeAddresses = (value: unknown, change: (address: string) => string): unknown => {
  if (typeof value === 'string') return WITH_QUERY.test(value) ? change(value) : value
  if (Array.isArray(value)) return value.map(item => changeAddresses(item, change))
  if (!isRecord(value)) return value
  return Object.fromEntries(
    Object.entries(value).map(([name, inner]) => [name, changeAddresses(inner, change)]),
  )
}

/**
 * Returns the response with each known address kept if only its signature differs. Otherwise pictures and videos on the
 * screen would reload with every response. Use it for everything that is requested repeatedly.
 *
 * @param known must not contain pictures that may have been redrawn under the same address
 */
export function reuseSignedUrls<Value>(now: Value, known: unknown): Value {
  // A response may contain the same address several times with different signatures; they are matched in order.
  const kept = new Map<string, string[]>()
  for (const address of addressesIn(known)) {
    const name = withoutSignature(address)
    if (name !== address && holds(address)) kept.set(name, [...(kept.get(name) ?? []), address])
  }
  return changeAddresses(now, address => {
    const [first = address, ...others] = kept.get(withoutSignature(address)) ?? []
    if (others.length) kept.set(withoutSignature(address), others)
    return first
  }) as Value
}

/** True if any signed address in the value has expired. */
export const hasExpired = (value: unknown): boolean => addressesIn(value).some(address => !holds(address))

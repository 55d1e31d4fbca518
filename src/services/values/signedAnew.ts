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

/** Whether a parameter belongs to the signature, which changes each time: `expires` tells how long it holds. */
const isSignedAnew = (piece: string) => nameOf(piece) === 'expires' || isOfSignature(nameOf(piece))

function parse(url: string) {
  const [address = '', query = ''] = url
    .trim()
    .split('#', 1)[0]!
    .split(/\?(.*)/s)
  return { address, pieces: query.split('&').filter(Boolean) }
}

/** What of an address stays the same when the server signs it anew. */
export function withoutSignature(url: unknown): string {
  if (typeof url !== 'string') return ''
  const { address, pieces } = parse(url)
  const lasting = pieces.filter(piece => !isSignedAnew(piece))
  return lasting.length ? `${address}?${lasting.sort().join('&')}` : address
}

/** Until when a signed address opens; NaN when it doesn't say. */
function endOf(url: string): number {
  const { pieces } = parse(url)
  const read = (name: RegExp) =>
    pieces
      .find(piece => name.test(nameOf(piece)))
      ?.split('=')
      .at(-1)
  const end = read(/^expires$/)
  if (end !== undefined) return Number(end) * SECOND
  // Others say when it was signed, and for how many seconds.
  const signedAt = utcInstant(read(/^x-\w+-date$/)?.replace(/z$/i, ''))
  return signedAt + Number(read(/^x-\w+-expires$/)) * SECOND
}

/** Whether it still opens in a minute. One that doesn't say is believed. */
const holds = (url: string) => !(endOf(url) < serverNow() + MINUTE)

/** An address with a query, and nothing around it: people write question marks, too, and JSON texts hold addresses. */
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
 * What the server says now, with the addresses that are known already where only their signature is new: a picture or
 * film under people's eyes doesn't begin anew with each answer. For all that is asked for again and again.
 *
 * @param known without pictures that may have been drawn anew meanwhile: their address is the same, and they aren't
 */
export function keepAddresses<Value>(now: Value, known: unknown): Value {
  // One answer may sign the same address several times, and the next one in the same order.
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

/** Whether anything in it can't be opened any more: its address was signed too long ago. */
export const hasExpired = (value: unknown): boolean => addressesIn(value).some(address => !holds(address))

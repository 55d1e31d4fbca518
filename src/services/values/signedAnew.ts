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

/** Whether a signed address still opens in a minute. One that doesn't say until when is believed. */
function holds(url: string): boolean {
  const { pieces } = parse(url)
  const told = (name: RegExp) =>
    pieces
      .find(piece => name.test(nameOf(piece)))
      ?.split('=')
      .at(-1)
  // Either the second at which it ends, or when it was signed and for how many seconds.
  const end = told(/^expires$/)
  const signed = end === undefined ? utcInstant(told(/^x-\w+-date$/)?.replace(/z$/i, '')) : 0
  const ends = signed + Number(end ?? told(/^x-\w+-expires$/)) * SECOND
  return !(ends < serverNow() + MINUTE)
}

/** An address with a query, and nothing around it: people write question marks, too, and JSON texts hold addresses. */
const ASKING = /^https?:\/\/[^\s"?#]+\?[^\s"]+$/i

const changeAddresses = (value: unknown, change: (address: string) => string): unknown => {
  if (typeof value === 'string') return ASKING.test(value) ? change(value) : value
  if (Array.isArray(value)) return value.map(item => changeAddresses(item, change))
  if (!isRecord(value)) return value
  return Object.fromEntries(
    Object.entries(value).map(([name, inner]) => [name, changeAddresses(inner, change)]),
  )
}

/**
 * What the server says now, with the addresses that are known already where only their signature is new: a picture or
 * film under people's eyes doesn't begin anew with each answer. For all that is asked for again and again. What may have
 * been made anew under its name isn't handed in as known.
 */
export function keepAddresses<Value>(now: Value, known: unknown): Value {
  // One answer may sign the same address several times, and the next one in the same order.
  const kept = new Map<string, string[]>()
  changeAddresses(known, address => {
    const name = withoutSignature(address)
    if (name !== address && holds(address)) kept.set(name, [...(kept.get(name) ?? []), address])
    return address
  })
  return changeAddresses(now, address => {
    const [first = address, ...others] = kept.get(withoutSignature(address)) ?? []
    if (others.length) kept.set(withoutSignature(address), others)
    return first
  }) as Value
}

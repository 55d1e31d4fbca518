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

const changeTexts = (value: unknown, change: (text: string) => string): unknown => {
  if (typeof value === 'string') return change(value)
  if (Array.isArray(value)) return value.map(item => changeTexts(item, change))
  if (!isRecord(value)) return value
  return Object.fromEntries(Object.entries(value).map(([name, inner]) => [name, changeTexts(inner, change)]))
}

/**
 * What the server says now, with the addresses that are known already where only their signature is new: a picture or
 * film under people's eyes doesn't begin anew with each answer. For all that is asked for again and again.
 */
export function keepAddresses<Value>(now: Value, known: unknown): Value {
  const kept = new Map<string, string>()
  changeTexts(known, text => {
    const address = text.includes('?') ? withoutSignature(text) : text
    if (address !== text && holds(text)) kept.set(address, text)
    return text
  })
  return changeTexts(now, text => (text.includes('?') && kept.get(withoutSignature(text))) || text) as Value
}

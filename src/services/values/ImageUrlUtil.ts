import { settings } from '../../config/settings'
import { DESIGN_WIDTH, PIXEL, SCREEN_WIDTH } from '../../look/LayoutScale'
import { isIOS, systemVersion } from '../../native/platform'

const QUALITY = 'q_70'
const FORMAT = isIOS && systemVersion < 14 ? 'jpg' : 'webp'

const OSS = 'x-oss-process'
const TOS = 'x-tos-process'
/** Query parameters of signed addresses, which any change would invalidate. */
const SIGNATURES = new Set([
  'signature',
  'ossaccesskeyid',
  'security-token',
  'auth_key',
  'sign',
  'policy',
  'key-pair-id',
])
const NO_PICTURES = new Set(
  (
    'enc mp4 webm mov m4v avi mkv flv m3u8 ts bin mp3 wav opus m4a aac ogg flac pcm ' +
    'json txt xml csv zip tar gz pdf apk ipa js css html svg heic heif'
  ).split(' '),
)

interface Pair {
  /** Encoded, as it appears in the address. */
  raw: string
  name: string
  value: string
}
interface Address {
  base: string
  host: string
  extension: string
  pairs: Pair[]
  fragment: string
}

function decoded(text: string): string {
  const spaced = text.replaceAll('+', ' ')
  try {
    return decodeURIComponent(spaced)
  } catch {
    return text
  }
}

function parse(url: string): Address | undefined {
  const parts = url.match(/^(https?:\/\/([^/?#]*)([^?#]*))(?:\?([^#]*))?(#.*)?$/is)
  if (!parts) return
  const [, base = '', authority = '', path = '', query = '', fragment = ''] = parts
  const hostAndPort = authority.slice(authority.lastIndexOf('@') + 1).toLowerCase()
  const host = hostAndPort.match(/^(\[.*\]|[^:]*)/)![0]
  if (!host) return
  const pairs = query
    .split('&')
    .filter(Boolean)
    .map(raw => {
      const [, name = '', value = ''] = raw.match(/^([^=]*)=?(.*)$/s)!
      return { raw, name: decoded(name), value: decoded(value) }
    })
  const [, extension = ''] = path.toLowerCase().match(/\.([^./]+)$/) ?? []
  return { base, host, extension, pairs, fragment }
}

const { china, global: abroad, never, ossDomain, tosDomain } = settings.imageHosts
const isUnder = (host: string, domain: string) => host.endsWith(`.${domain}`)
const isOss = (host: string) => isUnder(host, ossDomain) && host.includes('.oss-')
const isTos = (host: string) =>
  abroad.includes(host) || (isUnder(host, tosDomain) && host.includes('.tos-') && !host.includes('.tos-s3-'))

/** Returns the host's query parameter for image processing; undefined if it can't process the file. */
function parameterOf({ host, extension }: Address): string | undefined {
  if (NO_PICTURES.has(extension) || never.includes(host)) return
  if (isTos(host)) return TOS
  return china.includes(host) || isOss(host) ? OSS : undefined
}

const isProcessing = ({ name }: Pair) => [OSS, TOS].includes(name.toLowerCase())

/** True if a query parameter, in lower case, belongs to a signature. */
export const isOfSignature = (name: string) =>
  SIGNATURES.has(name) || (/^x-(amz|tos|oss)-/.test(name) && ![OSS, TOS].includes(name))

const isSigned = ({ pairs }: Address) => pairs.some(({ name }) => isOfSignature(name.toLowerCase()))

type Operation = readonly [name: string, parameters: string]

/** Parses the operations of a processing parameter; empty if it doesn't process a still picture. */
function readOperations(value: string): Operation[] {
  const text = value.trim().toLowerCase()
  if (!text.startsWith('image/') || text.includes('video/')) return []
  return value
    .split('/')
    .map((piece): Operation => {
      const [, name = '', parameters = ''] = piece.match(/^([^,]*),?(.*)$/s)!
      return [name.trim().toLowerCase(), parameters.trim()]
    })
    .filter(([name, parameters]) => name && (name !== 'image' || parameters))
}

const writeOperations = (operations: Operation[]) =>
  ['image', ...operations.map(operation => operation.filter(Boolean).join(','))].join('/')

const join = (base: string, queries: string[], fragment: string) =>
  base + (queries.length ? `?${queries.join('&')}` : '') + fragment

/** Addresses of pictures in the size of their view and an efficient format, which the hosts produce on request. */
export const ImageUrlUtil = {
  /** Converts a width in design units to physical pixels. */
  getCompressWidth(width: number | undefined): number {
    const pixels = Math.round(((width ?? 0) / DESIGN_WIDTH) * (SCREEN_WIDTH / PIXEL))
    return Number.isFinite(pixels) && pixels > 0 ? pixels : 0
  },

  /** Returns the processing parameter that some requests pass, so that the response contains processed addresses. */
  getCompressParams(width: number | undefined): string {
    const pixels = ImageUrlUtil.getCompressWidth(width)
    return pixels ? `image/resize,w_${pixels}/format,${FORMAT}/quality,${QUALITY}` : ''
  },

  /** Returns the address of a picture for a view `w` design units wide. */
  compressImage(url: unknown, { w }: { w?: number } = {}): string {
    if (typeof url !== 'string') return ''
    const address = parse(url)
    const parameter = address && parameterOf(address)
    const pixels = ImageUrlUtil.getCompressWidth(w)
    if (!parameter || !pixels || isSigned(address)) return url

    const present = address.pairs.filter(isProcessing)
    const current = (present.find(pair => pair.name.toLowerCase() === parameter) ?? present[0])?.value
    const operations = current ? readOperations(current) : []
    // Other processing, such as a snapshot of a video, stays.
    if (current && !operations.length) return url

    const wanted: Operation[] = [['resize', `w_${pixels}`]]
    if (address.extension !== 'gif') wanted.push(['format', FORMAT], ['quality', QUALITY])
    const missing = wanted.filter(([name]) => !operations.some(operation => operation[0] === name))
    const value = writeOperations([...operations, ...missing])
    if (present.length === 1 && present[0]!.name === parameter && present[0]!.value === value) return url
    const others = address.pairs.filter(pair => !isProcessing(pair)).map(pair => pair.raw)
    return join(address.base, [...others, `${parameter}=${encodeURIComponent(value)}`], address.fragment)
  },

  /** Returns the address of the unprocessed original. */
  stripImageProcessParams<Value>(url: Value): Value | string {
    const address = typeof url === 'string' ? parse(url) : undefined
    if (!address?.pairs.some(isProcessing) || isSigned(address)) return url
    const others = address.pairs.filter(pair => !isProcessing(pair)).map(pair => pair.raw)
    return join(address.base, others, address.fragment)
  },
}

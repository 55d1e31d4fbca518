import zlib from 'node:zlib'

/** Rendered pixels: red, green, blue and alpha, one byte each; the colours are premultiplied. */
interface Picture {
  readonly width: number
  readonly height: number
  readonly pixels: Uint8Array
}

/** A colour with its number of pixels. */
interface Shade {
  channels: readonly number[]
  count: number
}

const SIGNATURE = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a])
const BITS = 8
const PALETTE = 3
const PALETTE_SIZE = 256
const CHANNELS = [0, 1, 2, 3]

function chunk(type: string, data: Uint8Array): Buffer {
  const body = Buffer.concat([Buffer.from(type, 'latin1'), data])
  const piece = Buffer.alloc(body.length + 8)
  piece.writeUInt32BE(data.length)
  body.copy(piece, 4)
  piece.writeUInt32BE(zlib.crc32(body), body.length + 4)
  return piece
}

/** Returns the channel with the widest range of values, weighted by the number of pixels. */
function spread(shades: Shade[]) {
  const widths = CHANNELS.map(channel => {
    const values = shades.map(shade => shade.channels[channel]!)
    return values.reduce((a, b) => Math.max(a, b)) - values.reduce((a, b) => Math.min(a, b))
  })
  const width = Math.max(...widths)
  const pixels = shades.reduce((sum, shade) => sum + shade.count, 0)
  return { shades, channel: widths.indexOf(width), weight: width ** 2 * Math.sqrt(pixels), pixels }
}

/** Reduces the colours to the size of a palette: repeatedly splits the group with the most visible differences. */
function groupShades(shades: Shade[]): Shade[][] {
  if (shades.length <= PALETTE_SIZE) return shades.map(shade => [shade])
  const groups = [spread(shades)]
  while (groups.length < PALETTE_SIZE) {
    const widest = groups.reduce((a, b) => (b.weight > a.weight ? b : a))
    const { channel, pixels } = widest
    const sorted = widest.shades.toSorted((a, b) => a.channels[channel]! - b.channels[channel]!)
    let seen = 0
    const middle = sorted.findIndex(shade => {
      seen += shade.count
      return seen >= pixels / 2
    })
    const cut = Math.min(Math.max(middle, 1), sorted.length - 1)
    groups.splice(groups.indexOf(widest), 1, spread(sorted.slice(0, cut)), spread(sorted.slice(cut)))
  }
  return groups.map(group => group.shades)
}

/** Encodes a PNG with a palette: a quarter of the usual size, without visible differences in our pictures. */
export function encodePng({ width, height, pixels }: Picture): Buffer {
  const view = new DataView(pixels.buffer, pixels.byteOffset, pixels.byteLength)
  const shades = new Map<number, Shade>()
  for (let at = 0; at < width * height * 4; at += 4) {
    const key = view.getUint32(at)
    const shade = shades.get(key)
    if (shade) shade.count++
    else shades.set(key, { channels: [...pixels.subarray(at, at + 4)], count: 1 })
  }

  const indices = new Map<Shade, number>()
  const colours: number[] = []
  const opacities: number[] = []
  for (const group of groupShades([...shades.values()])) {
    const count = group.reduce((sum, shade) => sum + shade.count, 0)
    const [red, green, blue, opacity] = CHANNELS.map(
      channel => group.reduce((sum, shade) => sum + shade.channels[channel]! * shade.count, 0) / count,
    ) as [number, number, number, number]
    for (const shade of group) indices.set(shade, opacities.length)
    for (const value of [red, green, blue]) {
      colours.push(opacity ? Math.min(255, Math.round((value * 255) / opacity)) : 0)
    }
    opacities.push(Math.round(opacity))
  }

  const rows = Buffer.alloc((width + 1) * height)
  for (let pixel = 0; pixel < width * height; pixel++) {
    // Each row begins with its filter type; 0 means none.
    rows[pixel + Math.floor(pixel / width) + 1] = indices.get(shades.get(view.getUint32(pixel * 4))!)!
  }
  const head = Buffer.alloc(13)
  head.writeUInt32BE(width)
  head.writeUInt32BE(height, 4)
  head.set([BITS, PALETTE], 8)
  return Buffer.concat([
    SIGNATURE,
    chunk('IHDR', head),
    chunk('PLTE', Buffer.from(colours)),
    chunk('tRNS', Buffer.from(opacities)),
    chunk('IDAT', zlib.deflateSync(rows, { level: 9 })),
    chunk('IEND', Buffer.alloc(0)),
  ])
}

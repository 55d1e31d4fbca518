import { Resvg } from '@resvg/resvg-js'
import type { Storage } from '../../Storage'
import { LOOKS, type Look } from '../../world/glances'
import { svgImage, svgSheet } from '../svgImage'
import { keyFrame, planesOf } from './keyFrame'
import { BREATH, MOVEMENTS, moving, type Room } from './movements'
import { SIDE, type Sitter, sitterOn, sitting } from './Sitting'
import { writeFilm } from './writeFilm'

/** What is made of an uploaded picture lies behind it: "/storage/pictures/me.jpg/happy.mp4". */
const MADE = /^(\/storage\/.+)\/([\w-]+)\.(?:png|mp4)$/

/** What can be had of an uploaded picture: a clip by its name, its `figure` alone, or the same person in a colour. */
export const livingFile = (picture: string, name: string) => `${picture}/${name}`

const DYES: Record<Look, string> = {
  dark: '#1c1a2c',
  pale: '#f6f2ff',
  grey: '#8c90a4',
  red: '#d8323c',
  yellow: '#f2b632',
  green: '#3c9c5c',
  blue: '#3468d8',
  violet: '#8450d0',
  pink: '#f47cb4',
  brown: '#8c5a34',
}

/** The figure by itself, as close as it stands. */
function alone({ bytes, width, height, figure = { x: 0, y: 0, width, height } }: Sitter): Uint8Array {
  const image = svgImage(bytes, `x="${-figure.x}" y="${-figure.y}" width="${width}" height="${height}"`)
  return png(svgSheet(figure.width, figure.height, image))
}

const png = (svg: string) =>
  new Resvg(svg, { fitTo: { mode: 'width', value: SIDE }, font: { loadSystemFonts: false } }).render().asPng()

/** The same picture, with all that is worn below the head in another colour. */
function dyed(picture: Uint8Array, { bytes, width, height, figure }: Sitter, colour: string): Uint8Array {
  const {
    y,
    width: wide,
    height: tall,
  } = figure ?? { y: 0.1 * height, width: 0.5 * width, height: 0.9 * height }
  // Of a broad figure the head is a larger part.
  const chin = Math.min(0.66, Math.max(0.2, (0.75 * wide) / tall))
  const all = `width="${width}" height="${height}"`
  const stop = (at: number, light: string) =>
    `<stop offset="${(y + at * tall) / height}" stop-color="${light}"/>`
  return png(
    svgSheet(
      width,
      height,
      `<linearGradient id="below" x2="0" y2="1">${stop(chin, '#000')}${stop(chin + 0.08, '#fff')}</linearGradient>` +
        `<mask id="worn"><rect ${all} fill="url(#below)"/></mask>` +
        `<mask id="figure" mask-type="alpha">${svgImage(bytes, all)}</mask>` +
        `${svgImage(picture, all)}<g mask="url(#worn)" style="mix-blend-mode:color">` +
        `<rect ${all} fill="${colour}" mask="url(#figure)"/></g>`,
    ),
  )
}

/**
 * Pictures that people hand in come alive: whoever is on them breathes, sways and shows what it feels, as far as one
 * picture can. Each clip is made when somebody first wants to see it, and kept.
 */
export class LivingPictures {
  readonly #storage: Storage
  readonly #running = new Map<string, Promise<Uint8Array | undefined>>()
  /** The first frames of clips, by the picture's address. */
  readonly #begun = new Map<string, { first: Uint8Array; room: Room }>()

  constructor(storage: Storage) {
    this.#storage = storage
  }

  /** By address: what was uploaded, or what can be made of it. */
  read = async (address: string): Promise<Uint8Array | undefined> => {
    const key = address.replace('/storage/', '')
    const kept = this.#storage.read(key)
    const [, of, name] = MADE.exec(address) ?? []
    if (kept || !of || !name) return kept
    const running = this.#running.get(address) ?? this.#make(name, of)
    this.#running.set(address, running)
    try {
      const made = await running
      if (made) this.#storage.write(key, made)
      return made
    } finally {
      this.#running.delete(address)
    }
  }

  async #make(name: string, of: string): Promise<Uint8Array | undefined> {
    const picture = await this.read(of)
    if (!picture) return
    const movement = MOVEMENTS[name]
    if (movement) {
      const { first, room } = this.#begun.get(of) ?? this.#begin(of, picture)
      const at = (seconds: number) => moving(room, movement, seconds)
      return writeFilm(2 * SIDE, SIDE, [{ first, seconds: movement.breaths * BREATH, at }])
    }
    if (name === 'figure') return alone(sitterOn(picture))
    const look = LOOKS.find(known => known === name)
    return look && dyed(picture, sitterOn(picture, false), DYES[look])
  }

  #begin(of: string, bytes: Uint8Array) {
    const { picture, room } = sitting(sitterOn(bytes))
    const begun = { first: keyFrame(planesOf(picture)), room }
    this.#begun.set(of, begun)
    return begun
  }
}

import { background } from '../../../src/core/background'
import { clamp } from '../../../src/core/clamp'
import type { Cast } from '../../Cast'
import type { Storage } from '../../Storage'
import { LOOKS, type Look } from '../../world/glances'
import { render, svgImage, svgSheet } from '../svgImage'
import { chinOf } from './chinOf'
import { keyFrame, planesOf } from './keyFrame'
import { lengthened } from './lengthened'
import { BREATH, MOVEMENTS, moving, type Room } from './movements'
import { SIDE, type Sitter, sitterOn, sitting } from './Sitting'
import { filmTogether, firstPicture, type Shape } from './together'
import { writeFilm } from './writeFilm'

/** Background for roles made by users. */
const TOWN = 'pictures/town.jpg'

/**
 * Returns the path of a picture or clip that is made from an uploaded picture: `name` is a clip, `figure` (the
 * cut-out), or a colour for the clothes.
 */
export const madeOf = (picture: string, name: string) => `${picture}/${name}`
const OF_PICTURE = /^(.+)\/([\w-]+)\.(?:png|mp4)$/

interface FilmOrder {
  role: number
  /** Index of the outfit in the wardrobe. */
  outfit: number
  seconds: number
  /** Number of redos. */
  take: number
  /** Object key of the user's portrait; the person on it is shown beside the role. */
  guest?: string
  /** Format of a drama, landscape or portrait. */
  drama?: 'wide' | 'upright'
}

/** Returns the path of an ordered film, or of its first frame. */
export const filmOf = ({ role, outfit, seconds, take, guest, drama }: FilmOrder, type: 'mp4' | 'png') =>
  `/storage/films/${[role, outfit, seconds, take, drama ?? 'square'].join('-')}${guest ? `/${guest}` : ''}/film.${type}`
const FILM = /^films\/(\d+)-(\d+)-(\d{1,3})-(\d+)-(square|wide|upright)(?:\/(.+))?\/film\.(png|mp4)$/
/** Seconds of a drama that are rendered; longer ones repeat them. */
const DRAMA_FILMED = 20

/** Returns the path of a film of the world, lengthened to this duration. */
export const lasting = (film: string, seconds: number) => `/storage/world/${film}/${seconds}-seconds.mp4`
const LASTING = /^world\/(.+)\/(\d{1,3})-seconds\.mp4$/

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

/** Opacity of the colours that blending can't produce. */
const COVERING: Partial<Record<Look, number>> = { dark: 0.6, pale: 0.7 }

/** Returns the figure, cropped to its outline. */
function alone({ bytes, width, height, figure = { x: 0, y: 0, width, height } }: Sitter): Uint8Array {
  const image = svgImage(bytes, `x="${-figure.x}" y="${-figure.y}" width="${width}" height="${height}"`)
  return render(svgSheet(figure.width, figure.height, image), SIDE).asPng()
}

/** Returns the picture with the clothes in another colour. */
function dyed(picture: Uint8Array, sitter: Sitter, look: Look): Uint8Array {
  const { bytes, width, height, figure } = sitter
  const {
    y,
    width: wide,
    height: tall,
  } = figure ?? { y: 0.1 * height, width: 0.5 * width, height: 0.9 * height }
  // Estimates where the head ends, as a share of the figure's height: the broader the figure, the larger the head. A
  // detected face that reaches further down isn't coloured.
  const chin = Math.max(clamp((0.75 * wide) / tall, 0.2, 0.66), (chinOf(sitter) - y) / tall)
  const covering = COVERING[look]
  const all = `width="${width}" height="${height}"`
  const cloth = `<rect ${all} fill="${DYES[look]}" mask="url(#figure)"/>`
  const stop = (at: number, light: string) =>
    `<stop offset="${(y + at * tall) / height}" stop-color="${light}"/>`
  return render(
    svgSheet(
      width,
      height,
      `<linearGradient id="below" x2="0" y2="1">${stop(chin, '#000')}${stop(chin + 0.08, '#fff')}</linearGradient>` +
        `<mask id="worn"><rect ${all} fill="url(#below)"/></mask>` +
        `<mask id="figure" mask-type="alpha">${svgImage(bytes, all)}</mask>` +
        `${svgImage(picture, all)}<g mask="url(#worn)" style="mix-blend-mode:color">${cloth}</g>` +
        (covering ? `<g mask="url(#worn)" opacity="${covering}">${cloth}</g>` : ''),
    ),
    SIDE,
  ).asPng()
}

/**
 * Makes media on demand and keeps them in the storage. It animates uploaded pictures: their figures breathe, sway and
 * show emotions.
 */
export class Darkroom {
  readonly #storage: Storage
  readonly #cast: Cast
  readonly #running = new Map<string, Promise<Uint8Array | undefined>>()
  /** First frames, by the picture's key. */
  readonly #begun = new Map<string, { first: Uint8Array; room: Room }>()
  /** People on films, by their picture's key: finding them takes as long as half of a film. */
  readonly #sitters = new Map<string, Sitter>()

  constructor(storage: Storage, cast: Cast) {
    this.#storage = storage
    this.#cast = cast
  }

  /** Returns a file by its object key; makes it if it isn't stored yet. */
  read = async (key: string): Promise<Uint8Array | undefined> => {
    const kept = this.#storage.read(key)
    if (kept) return kept
    const running = this.#running.get(key) ?? this.#make(key)
    this.#running.set(key, running)
    try {
      const made = await running
      if (made) this.#storage.write(key, made)
      return made
    } finally {
      this.#running.delete(key)
    }
  }

  async #make(key: string): Promise<Uint8Array | undefined> {
    const [, film, length] = LASTING.exec(key) ?? []
    if (film) {
      const whole = this.#cast.files.read(film)
      return whole && lengthened(whole, Number(length))
    }
    const ordered = FILM.exec(key)
    if (ordered) return this.#film(ordered)
    const [, of, name] = OF_PICTURE.exec(key) ?? []
    const picture = of && (await this.read(of))
    return picture && name ? this.#alive(of, picture, name) : undefined
  }

  async #alive(of: string, picture: Uint8Array, name: string) {
    const movement = MOVEMENTS[name]
    if (movement) {
      const { first, room } = this.#begun.get(of) ?? this.#begin(of, picture)
      const at = (seconds: number) => moving(room, movement, seconds)
      return writeFilm(2 * SIDE, SIDE, [{ first, seconds: movement.breaths * BREATH, at }])
    }
    if (name === 'figure') return alone(sitterOn(picture))
    const look = LOOKS.find(known => known === name)
    return look && dyed(picture, sitterOn(picture, false), look)
  }

  #begin(of: string, bytes: Uint8Array) {
    const { picture, room } = sitting(sitterOn(bytes))
    const begun = { first: keyFrame(planesOf(picture)), room }
    this.#begun.set(of, begun)
    return begun
  }

  async #sitter(of: string) {
    const picture = this.#sitters.has(of) ? undefined : await this.read(of)
    if (picture) this.#sitters.set(of, sitterOn(picture))
    return this.#sitters.get(of)
  }

  async #film([key = '', id, outfit, seconds, take, shape, guest, type]: string[]) {
    const role = this.#cast.find(id)
    const worn = role?.outfits[Number(outfit)]?.cutout
    const own = worn?.startsWith('/storage/') ? await this.#sitter(worn.slice('/storage/'.length)) : undefined
    const place = this.#cast.files.read(own ? TOWN : (worn?.replace('cutout.webp', 'together.jpg') ?? ''))
    const visitor = guest ? await this.#sitter(guest) : undefined
    if (!place || (guest && !visitor)) return
    const scene = { place, role: own, guest: visitor, shape: shape as Shape }
    if (type === 'png') {
      // The film is usually requested next.
      background(this.read(key.replace(/png$/, 'mp4')), 'make a film')
      return firstPicture(scene)
    }
    if (shape === 'square') return filmTogether(scene, Number(seconds), Number(take))
    const music = this.#cast.files.read(`${role!.folder}/moments/drama-${shape}.mp4`)
    return lengthened(await filmTogether(scene, DRAMA_FILMED, Number(take)), Number(seconds), music)
  }
}

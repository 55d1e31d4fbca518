import { LOOKS, type Look } from '../world/glances'
import type { Scene } from '../world/types'
import { speaksOf } from '../world/understand'
import type { Words } from '../world/words'
import { madeOf } from './film/Darkroom'
import type { Work } from './Work'
import { drawnAs } from './works'

const COLOURS: Record<Look, Words> = {
  pink: { en: 'pink|rose|rosy|blossom', zh: '粉|玫瑰|樱' },
  red: { en: 'red|crimson|scarlet', zh: '红' },
  green: { en: 'green|emerald|moss|forest', zh: '绿|青|森林' },
  blue: { en: 'blue|navy|sea|jeans|denim', zh: '蓝|海|牛仔' },
  yellow: { en: 'gold|golden|yellow|orange', zh: '金|黄|橙' },
  pale: { en: 'white|ivory|silver|wedding', zh: '白|银|婚纱' },
  violet: { en: 'violet|purple|lilac|lavender', zh: '紫' },
  brown: { en: 'brown|leather|wood*', zh: '棕|褐|皮' },
  dark: { en: 'black|dark', zh: '黑' },
  grey: { en: 'grey|gray', zh: '灰' },
}
/** Separates the pieces of an outfit; the colour of the first one is used. */
const PIECES = /[,，、;；+\n和配]|\b(?:and|with|y|con)\b/i
const COLOURFUL = Object.keys(COLOURS).slice(0, 7)

/** True for uploaded pictures and those made from them. */
const isOwn = (picture: string) => picture.startsWith('/storage/')

/**
 * Returns the role in other clothes. Their colour comes from the descriptions, the newest first, else from the
 * reference picture, else from the outfit's index.
 */
export function drawnIn(work: Work, descriptions: string[], index: number, reference?: Look): string {
  const pieces = descriptions.flatMap(words => words.split(PIECES))
  const named = pieces.flatMap(piece => LOOKS.find(look => speaksOf(piece, COLOURS[look])) ?? [])
  const look = named[0] ?? reference ?? COLOURFUL[index % COLOURFUL.length]
  const picture = drawnAs(work)
  return isOwn(picture) ? madeOf(picture, `${look}.png`) : picture
}

/** Returns the picture's figure without its background. */
export const cutoutOf = (picture: string): string =>
  isOwn(picture) ? madeOf(picture, 'figure.png') : picture

/**
 * Returns the clips made from an uploaded picture, else those of a figure of the world. `petted` uses the `happy` clip.
 */
export const clipsOf = (picture: string, figure: string) => (name: string) => {
  const clip = `${name === 'petted' ? 'happy' : name}.mp4`
  return isOwn(picture) ? madeOf(picture, clip) : `${figure}/outfit-1/${clip}`
}

/** Returns the scene with clips made from an uploaded picture. */
export const livedIn = (data: Scene['data'], picture: string): Scene['data'] =>
  isOwn(picture)
    ? JSON.parse(JSON.stringify(data).replace(/[\w-]+\/outfit-1\/([\w-]+\.mp4)/g, madeOf(picture, '$1')))
    : data

import type { Scene } from '../world/types'
import { speaksOf } from '../world/understand'
import type { Words } from '../world/words'
import type { PublishedOutfit, Work } from './Work'
import { drawnAs } from './works'

/** What the studio drew beforehand, by the number of its folder. */
const COLOURS: Record<number, Words> = {
  2: { en: 'red|pink|rose|crimson', zh: '红|粉|玫瑰' },
  3: { en: 'green|emerald|moss|forest', zh: '绿|青|森林' },
  4: { en: 'blue|navy|sea|jeans|denim', zh: '蓝|海|牛仔' },
  5: { en: 'gold|golden|yellow|orange', zh: '金|黄|橙' },
  6: { en: 'white|ivory|silver|wedding', zh: '白|银|婚纱' },
}
const LOOKS = Object.keys(COLOURS).map(Number)

const DRAWN = /^[^/]+(\/outfit-\d+\/)cutout\.webp$/

/** The drawing that fits best to what was written, the newest words first; who names no colour gets another one for each outfit. */
export function drawnIn(work: Work, descriptions: string[], index: number): string {
  const named = descriptions.flatMap(words => LOOKS.find(number => speaksOf(words, COLOURS[number]!)) ?? [])
  const look = named[0] ?? LOOKS[index % LOOKS.length]
  return drawnAs(work.expert?.steps).replace('outfit-1', `outfit-${look}`)
}

/** The role alone, on whomever it turned out to be. */
export const cutoutOf = (folder: string, { picture = '', cutout }: PublishedOutfit): string =>
  cutout ??
  (DRAWN.test(picture) ? picture.replace(DRAWN, `${folder}$1cutout.webp`) : `${folder}/outfit-1/cutout.webp`)

/** The scene with the role in this outfit: drawn clothes move with it, an uploaded picture lies over it. */
export function dressed(data: Scene['data'], { picture }: PublishedOutfit): Scene['data'] {
  if (!picture) return data
  const [, look] = DRAWN.exec(picture) ?? []
  if (!look) return { ...data, cgDetails: [{ anim: picture, animType: 'image' }] }
  // In what it is given to wear it is always calm.
  const clips = JSON.stringify(data).replace(/\/outfit-1\/[\w-]+\.mp4/g, `${look}calm-1.mp4`)
  return JSON.parse(clips)
}

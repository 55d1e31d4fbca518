import { prices } from '../../prices'
import type { TouchTopic } from '../touches'
import type { Intent, Interest, Line, Role, Scene, Texts } from '../types'
import { TOPICS, type Topic } from '../words'

/** Expressions for which every role has a clip. */
const EXPRESSIONS = ['happy', 'sad', 'surprised', 'shy', 'curious'] as const
type Expression = (typeof EXPRESSIONS)[number]

type Heard = Intent | Topic | `${Topic}?` | TouchTopic

/** Id, what the line answers, expression, text. "|" separates sentences. */
type Row = readonly [
  id: string,
  to: Heard[] | Heard,
  expression: Expression | 'calm',
  en: string,
  zh: string,
  more?: Pick<Line, 'scene' | 'replies'>,
]

/** Converts a table to lines. */
export const lines = (rows: readonly Row[]): Line[] =>
  rows.map(([id, to, expression, en, zh, more]) => ({
    id,
    to: typeof to === 'string' ? [to] : [...to],
    ...(expression === 'calm' ? {} : { expression }),
    text: { en: en.split('|'), zh: zh.split('|') },
    ...more,
  }))

/** Translations by line id, for languages without recordings. */
export type Translations = Record<string, readonly [es: string, ja: string, ko: string]>

export const translatedLines = (lines: Line[], translations: Translations): Line[] =>
  lines.map(line => {
    const [es, ja, ko] = translations[line.id]?.map(text => text.split('|')) ?? []
    return { ...line, text: { ...line.text, es, ja, ko } }
  })

export const translated = (role: Role, translations: Translations): Role => ({
  ...role,
  lines: translatedLines(role.lines, translations),
})

/** A role's interests, its favourite first. */
export const interests = (...topics: Topic[]): Interest[] =>
  topics.map(topic => ({ topic, words: TOPICS[topic] }))

const CALM_CLIPS = ['calm-1', 'calm-2', 'calm-3', 'calm-4']

interface Staging {
  id: string
  /** Which of the role's two drawn outfits is shown. */
  look: 1 | 2
  outfit: number
  shortDesc: Texts
  description: Texts
  /** Full-screen scene: a picture, a looping clip, or several clips. */
  cutScene?: 'picture' | 'loop' | 'segments'
}

/** Returns a scene that uses the files drawn for this role and outfit. */
export function scene(
  folder: string,
  { id, look, outfit, shortDesc, description, cutScene }: Staging,
): Scene {
  const at = `${folder}/outfit-${look}`
  const group = (emoji: string, clips: string[]) => ({
    emoji,
    animations: clips.map(clip => ({
      anim: `${at}/${clip}.mp4`,
      ...(clip === 'calm-4' ? { tags: { specialCalmFlag: true } } : {}),
    })),
  })
  const cg = {
    picture: { anim: `${folder}/cut-scene.webp`, animType: 'image' },
    loop: { anim: `${folder}/cut-scene.mp4`, animType: 'video' },
    segments: {
      anim: `${folder}/cut-scene-1.mp4`,
      animType: 'video',
      videos: [1, 2, 3].map(part => ({
        url: `${folder}/cut-scene-${part}.mp4`,
        role: part < 3 ? 'idle' : 'disturb',
        prob: part < 3 ? 1 : 0.5,
        index: part,
      })),
      playStrategy: { idleAfterDisturb: true },
    },
  }
  return {
    id,
    outfit,
    shortDesc,
    description,
    data: {
      backgroundDetail: { background: `${at}/background.webp` },
      ...(cutScene ? { cgDetails: [cg[cutScene]] } : {}),
      dialog: {
        defaultAnimation: 'cal',
        animationGroups: [group('cal', CALM_CLIPS), ...EXPRESSIONS.map(name => group(name, [name]))],
      },
    },
  }
}

/** The photo that a role offers for diamonds. */
export const photos = (folder: keyof typeof prices.photos) => [
  { blurred: `${folder}/photo-hidden.webp`, clear: `${folder}/photo.webp`, price: prices.photos[folder] },
]

/** The role's four short films. */
export const films = (folder: string) =>
  [1, 2, 3, 4].map(number => ({
    film: `${folder}/film-${number}.mp4`,
    cover: `${folder}/film-${number}-cover.webp`,
  }))

export const pictures = (folder: string) => ({
  avatar: `${folder}/outfit-1/avatar.webp`,
  portrait: `${folder}/outfit-1/portrait.webp`,
  cutout: `${folder}/outfit-1/cutout.webp`,
  gift: `${folder}/gift.webp`,
})

import { prices } from '../../prices'
import colours from '../media/neighbours/colours.json' with { type: 'json' }
import { linesOf } from '../newcomers/newcomerLines'
import { interests } from '../roles/telling'
import { touchesOfAnybody } from '../touches'
import type { Role, Scene } from '../types'
import { CARDS } from './cards'

/** Neighbours only have three clips, which are used for all expressions. */
const CLIPS = {
  cal: ['calm-1', 'calm-3'],
  happy: ['happy'],
  shy: ['happy'],
  surprised: ['happy'],
  curious: ['calm-3'],
  sad: ['calm-3'],
}
const VOICES = {
  female: { warm: 'calm', cool: 'calm', lively: 'bright' },
  male: { warm: 'deep', cool: 'clear', lively: 'clear' },
}
const DAILY = {
  en: 'Every day',
  zh: '日常装',
  es: 'De diario',
  ja: 'ふだん着',
  ko: '평상복',
}

/** Separators between sentences, in the order of a card's languages. */
const STOPS = ['. ', '。', '. ', '。', '. ']

const fileOf = (at: string) => (clip: string) =>
  `${at}/${CLIPS[clip as keyof typeof CLIPS]?.[0] ?? 'happy'}.mp4`

const staged = (at: string): Scene['data'] => ({
  backgroundDetail: { background: `${at}/background.webp` },
  dialog: {
    defaultAnimation: 'cal',
    animationGroups: Object.entries(CLIPS).map(([emoji, clips]) => ({
      emoji,
      animations: clips.map(clip => ({
        anim: `${at}/${clip}.mp4`,
        ...(clip === 'calm-3' && emoji === 'cal' ? { tags: { specialCalmFlag: true } } : {}),
      })),
    })),
  },
})

/** Roles that are only listed in the square. Append new cards: ids are assigned by position. */
export const neighbours: Role[] = CARDS.map(
  ([folder, category, gender, age, manner, interest, ...told], index) => {
    const at = `neighbours/${folder}`
    const id = 2001 + index
    const outfit = id * 100 + 1
    const part = (from: number, to = from) => {
      const [en, zh, es, ja, ko] = told.map((text, language) =>
        text
          .split('|')
          .slice(from, to + 1)
          .join(STOPS[language]),
      )
      return { en: en!, zh: zh!, es, ja, ko }
    }
    const [name, shortDesc] = [part(0), part(1)]
    const likes = interests(interest)
    return {
      id,
      characterNo: `C${id}`,
      folder,
      voice: `newcomer-${VOICES[gender][manner]}`,
      name,
      shortDesc,
      // Starts with the short description, because the rest often refers to it.
      persona: part(1, 2),
      gender,
      age: String(age),
      category,
      color: colours[folder as keyof typeof colours],
      pictures: {
        avatar: `${at}/avatar.webp`,
        portrait: `${at}/portrait.webp`,
        cutout: `${at}/cutout.webp`,
      },
      outfits: [
        {
          id: outfit,
          name: DAILY,
          cutout: `${at}/cutout.webp`,
          interaction: touchesOfAnybody(fileOf(at)),
        },
      ],
      scenes: [{ id: 'home', outfit, shortDesc, description: part(2), data: staged(at) }],
      interests: likes,
      // "You gave me my name" only suits roles that users have made.
      lines: linesOf(manner, likes).filter(line => line.id !== 'who-1'),
      locked: true,
      price: prices.neighbours[index % prices.neighbours.length],
    }
  },
)

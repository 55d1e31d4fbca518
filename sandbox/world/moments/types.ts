/** In every language of the app; people in Taiwan read `zh` in their own characters. */
export type Told = Record<'en' | 'zh' | 'es' | 'ja' | 'ko', string>

export type Frame = 'selfie' | 'close' | 'half' | 'whole' | 'left' | 'right' | 'far' | 'sky' | 'corner'
export type Air = 'still' | 'snow' | 'rain' | 'petals' | 'leaves' | 'embers' | 'fireflies' | 'stars' | 'mist'
export type Hour = 'night' | 'dawn' | 'gold' | 'blue' | 'rose'

/** What the studio needs to know of a picture and of the film that it may become. */
export interface Snapshot {
  outfit: 0 | 1
  frame: Frame
  /** One of the studio's motions, and the second of it at which the picture was taken. */
  clip: string
  second: number
  air: Air
  hour: Hour
}

/** Something that a role tells of its day. */
export interface Story {
  /** Lower-case letters, unique within the role; names its files. */
  id: string
  /** What it was posted as: 1 words, 2 pictures, 3 a film. The rest can be ordered. */
  level: 1 | 2 | 3
  text: Told
  /** What the role thought meanwhile. */
  thought: Told
  place?: Told
  pictures: Snapshot[]
}

/** What there is to read about a role's life. */
export interface Life {
  /** The newest first; at least `TOLD_AT_FIRST` and some more for later. */
  stories: Story[]
  /** Pages of its diary about the user, the newest first. */
  diary: Told[]
  /** What it counts: a name, a value that moves by `step` a day, and its unit. */
  facts: { name: Told; value: number; step?: number; unit: Told; isEstimated?: boolean }[]
}

/** So many of a role's stories are there when somebody looks for the first time. */
export const TOLD_AT_FIRST = 12

export const told = (en: string, zh: string, es: string, ja: string, ko: string): Told => ({
  en,
  zh,
  es,
  ja,
  ko,
})

/** The same in every language. */
export const sign = (text: string) => told(text, text, text, text, text)

export const snap = (
  outfit: 0 | 1,
  frame: Frame,
  clip: string,
  second: number,
  air: Air,
  hour: Hour,
): Snapshot => ({ outfit, frame, clip, second, air, hour })

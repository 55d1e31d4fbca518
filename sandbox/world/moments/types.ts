/** A text in all languages of the app. `zh` is simplified; traditional Chinese is converted from it. */
export type Told = Record<'en' | 'zh' | 'es' | 'ja' | 'ko', string>

export type Frame = 'selfie' | 'close' | 'half' | 'whole' | 'left' | 'right' | 'far' | 'sky' | 'corner'
export type Air = 'still' | 'snow' | 'rain' | 'petals' | 'leaves' | 'embers' | 'fireflies' | 'stars' | 'mist'
export type Hour = 'night' | 'dawn' | 'gold' | 'blue' | 'rose'

/** How the studio draws a picture, and the film made from it. */
export interface Snapshot {
  outfit: 0 | 1
  frame: Frame
  /** A name in `MOTIONS`, and the second at which the picture is taken. */
  clip: string
  second: number
  air: Air
  hour: Hour
}

/** A story from a role's day, told in a moment. */
export interface Story {
  /** Lower-case letters, unique within the role; also the name of its files. */
  id: string
  /** Level at which it is posted: 1 text, 2 pictures, 3 film. Higher ones can be ordered. */
  level: 1 | 2 | 3
  text: Told
  /** The role's thoughts, which the user can request. */
  thought: Told
  place?: Told
  pictures: Snapshot[]
}

/** What a role can post, and its diary. */
export interface Life {
  /** Newest first. At least `TOLD_AT_FIRST`, and some for later posts. */
  stories: Story[]
  /** Diary entries about the user, newest first. */
  diary: Told[]
  /** Statistics of the role: a name, a value that changes by `step` a day, and its unit. */
  facts: { name: Told; value: number; step?: number; unit: Told; isEstimated?: boolean }[]
}

/** Number of stories in a new timeline. */
export const TOLD_AT_FIRST = 12

export const told = (en: string, zh: string, es: string, ja: string, ko: string): Told => ({
  en,
  zh,
  es,
  ja,
  ko,
})

/** Returns a text that is the same in all languages. */
export const sign = (text: string) => told(text, text, text, text, text)

export const snap = (
  outfit: 0 | 1,
  frame: Frame,
  clip: string,
  second: number,
  air: Air,
  hour: Hour,
): Snapshot => ({ outfit, frame, clip, second, air, hour })

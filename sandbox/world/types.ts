import type { Storyboard } from '../../src/page/chat/frames'
import type { Words } from './words'

// The types of the sandbox's world. `world.ts` exports one `World`, and the sandbox turns it into the responses, frames
// and files of the real servers. Adding a role needs these types and `voice.ts` only.

/** Languages with recordings. Traditional Chinese uses `zh`, all others use `en`. */
export type Spoken = 'en' | 'zh'
/** Languages without recordings: their users hear English. Texts that aren't translated are shown in English, too. */
export const TRANSLATED = ['es', 'ja', 'ko'] as const
export type Translated = (typeof TRANSLATED)[number]
type InLanguages<Text> = Record<Spoken, Text> & Partial<Record<Translated, Text>>
export type Texts = InLanguages<string>

/** Path below the world's media folder, with forward slashes: `lumi/avatar.png`. */
export type MediaFile = string

export interface World {
  /** Absolute path of the media folder. */
  media: string
  /** In the order of the home screen. The first one that is neither expired nor locked greets new users. */
  roles: Role[]
  /** Roles that are only listed in the square until a user unlocks them. */
  neighbours?: Role[]
  /** Pictures that belong to no role. Without them the app shows no advertisements. */
  posters?: Record<Poster, MediaFile>
}

export const POSTERS = [
  'gift', // welcome gift for new users, 750 × 950
  'first-bind', // shown after a badge was bound, 660 × 1100
  'fan-group', // invitation to the fan group with a QR code, 620 × 846
  'recharge-banner', // banner on the diamond page, 702 × 200
  'badge-banner', // banner that links to the badge shop, 686 × 190
  'square-card', // card among the square's roles, 345 × 610
] as const
export type Poster = (typeof POSTERS)[number]

export interface Role {
  /** Digits only, below 2^53, never reused. */
  id: number
  /** Character number for detail pages, for instance `C1001`. */
  characterNo: string
  /** Media folder of the role: lower-case letters. */
  folder: string
  /** Media folder of its recordings, if it differs: roles made by users share theirs. */
  voice?: string
  /** Id of the user who made the role. */
  author?: number
  /** True if the role can only be found by its link. */
  isUnlisted?: boolean
  name: Texts
  /** Description in two to four sentences. */
  persona: Texts
  /** One line for lists and cards. */
  shortDesc: Texts
  gender: 'male' | 'female'
  age: string
  /** Category in the square. */
  category: Texts
  /** Colour of the role's card, `#RRGGBB`. */
  color: string
  pictures: {
    /** Square picture. */
    avatar: MediaFile
    /** Picture with its background. */
    portrait: MediaFile
    /** The same figure with a transparent background. */
    cutout: MediaFile
    /** The role as the welcome gift; same size as the poster `gift`. */
    gift?: MediaFile
  }
  /** The first one is worn at the start. */
  outfits: Outfit[]
  /** The first one is shown at the start. Each belongs to an outfit. */
  scenes: Scene[]
  /** Topics that the role likes, with the words that indicate them. Lines refer to them by `topic`. */
  interests: Interest[]
  lines: Line[]
  /** Photos that the role offers for diamonds. */
  photos?: PaidPhoto[]
  /** Short films, shown on the role's detail page. */
  films?: { film: MediaFile; cover: MediaFile }[]
  /** Price for unlocking it, in diamonds; `prices.role` by default. */
  price?: number
  /** True if its trial has ended: it is listed, but can't be talked to. */
  expired?: boolean
  /** True if the role isn't on the home screen until a user unlocks it in the square. */
  locked?: boolean
}

interface Outfit {
  id: number
  name: Texts
  /** The figure in this outfit with a transparent background. */
  cutout: MediaFile
  /**
   * The interaction pack as the server sends it, but with media files in place of URLs, and with texts in all
   * languages.
   */
  interaction?: Record<string, unknown>
}

interface PaidPhoto {
  /** Shown until the photo is paid. */
  blurred: MediaFile
  clear: MediaFile
  price: number
}

/**
 * A storyboard as the app gets it, with two differences: URLs (`anim`, `url`, `background`) are media files, and what
 * can be derived (MD5s, ids, end time) is left out.
 */
export interface Scene {
  /** Lower-case letters, unique within the role. */
  id: string
  /** Id of one of the role's outfits. */
  outfit: number
  /** Caption on the home screen. */
  shortDesc: Texts
  description: Texts
  /**
   * `dialog.animationGroups` contains the calm clips under the key `cal` (two or more, one with `tags: {
   * specialCalmFlag: true }`) and a group for each expression of the role's lines.
   */
  data: Pick<NonNullable<Storyboard['data']>, 'backgroundDetail' | 'cgDetails' | 'dialog'>
}

export interface Interest {
  topic: string
  words: Words
}

/**
 * What a line can answer, besides the role's interests. Beside each intent are examples of messages. Lines that fit
 * anything are tagged `any`.
 */
export const INTENTS = [
  'danger', // the user may harm themselves
  'first', // first meeting, the role speaks first
  'again', // first visit on a new day, the role speaks first
  'hello', // also "good morning"
  'bye',
  'sleep', // good night
  'who', // who are you, what is your name
  'age', // how old are you
  'real', // are you a person
  'how', // how are you, what are you doing
  'hungry',
  'cold',
  'thanks',
  'praise', // you are lovely, I like you
  'insult', // you are stupid, go away
  'happy', // good news
  'sad', // sad, lonely, hurt
  'angry', // about another person
  'courage', // nervous, before an exam
  'tired', // tired, ill, stressed
  'bored', // what shall we do
  'story',
  'joke',
  'game',
  'hobby', // what do you like to do
  'pastime', // music, films, sport, friends
  'yes',
  'no',
  'sorry',
  'name', // the user's own name
  'well', // I am fine
  'here', // will you stay, will you come along
  'really', // do you mean it
  'favour', // will you help me, would you like some
  'like', // do you like …
  'ever', // have you ever …
  'able', // can you …
  'have', // do you have …
  'favourite', // what is your favourite …
  'habit', // any other question about the role that takes a yes or a no
  'you', // any other question about the role
  'advice', // what shall I do
  'opinion', // do you think so, will it
  'silly', // is that weird, am I too old
  'guess', // any other question that takes a yes or a no
  'ending', // how does the story go on
  'memory', // do you remember
  'app', // how does this work
  'terms', // what does it cost, who reads this
  'sing',
  'poem', // write me one
  'cheer', // say something nice, cheer me up
  'task', // homework, a translation, a recipe
  'hug', // also a hand that is held, a head on a shoulder
  'given', // a cup of tea, a flower
  'done', // any other action in brackets
  'senses', // can you see me, do you hear this
  'phone', // the time, an alarm, the battery
  'flirt', // a kiss, and more than that
  'laugh',
  'pardon', // an answer that wasn't understood, or wasn't good
  'unsure', // maybe, no idea, never mind
  'question', // any other question
  'trouble', // small things that went wrong
  'nice', // small things that are good
  'answer', // any answer to a question of the role
  'photo', // a picture was sent
  'silence', // a text without words: "…", only emoji
  'listen', // go on; with "any", a line that fits every message
  'any',
] as const
export type Intent = (typeof INTENTS)[number]

export interface Line {
  /** Lower-case letters, digits and hyphens, unique within the role; also names its voice files. */
  id: string
  /**
   * Intents and interests that this line answers. `tea?` stands for questions about tea, `tea` for other messages about
   * it.
   */
  to: string[]
  /** Key of an animation group in the role's scenes; calm without one. */
  expression?: string
  /** One to four sentences; those in brackets are gestures, see `isAction`. */
  text: InLanguages<string[]>
  /** Added after the first sentence, for instance a remark about a picture. */
  aside?: Line
  /** Id of the scene that the role changes to. */
  scene?: string
  /** True if the role offers a photo with this line. */
  hasPhoto?: boolean
  /** Suggested answers for the user. */
  replies?: Texts[]
}

/** True for gestures: sentences in brackets. They are displayed, and only read aloud if the user has chosen that. */
export const isAction = (sentence: string) => /^[(（].*[)）]$/s.test(sentence.trim())

/** Returns the path of a line's voice file, one for each language. */
export const voiceFile = (
  { voice, folder }: Pick<Role, 'voice' | 'folder'>,
  line: Line,
  language: Spoken,
): MediaFile => `voices/${voice ?? folder}/${line.id}.${language}.voice`

import type { Storyboard } from '../../src/page/chat/frames'
import type { Words } from './words'

// What the sandbox's world is made of. `sandbox/world/world.ts` exports one `World`; the sandbox turns it into
// the answers, frames and files of real servers. Whoever draws or writes a role needs this page and `voice.ts` only.

/** The languages that roles speak. Traditional Chinese gets `zh`; every other language gets `en`. */
export type Spoken = 'en' | 'zh'
/** Those that are only read: whoever reads them hears English, and reads English where nothing else was written. */
export const TRANSLATED = ['es', 'ja', 'ko'] as const
export type Translated = (typeof TRANSLATED)[number]
type InLanguages<Text> = Record<Spoken, Text> & Partial<Record<Translated, Text>>
export type Texts = InLanguages<string>

/** A file below the world's media folder, with forward slashes: `lumi/avatar.png`. */
export type MediaFile = string

export interface World {
  /** Absolute path of the media folder. */
  media: string
  /** In the order of the home screen. The first one that is neither expired nor locked greets new people. */
  roles: Role[]
  /** Who lives in the square only, until somebody unlocks them. */
  neighbours?: Role[]
  /** Pictures that belong to no single role. A world without them shows no offers. */
  posters?: Record<Poster, MediaFile>
}

export const POSTERS = [
  'gift', // for new people, 750 × 950
  'first-bind', // after a badge was bound, 660 × 1100
  'fan-group', // the way into the group, with a code for cameras, 620 × 846
  'recharge-banner', // on the diamond page, 702 × 200
  'badge-banner', // the way to the badge shop, 686 × 190
  'square-card', // a card among the roles of the square, 345 × 610
] as const
export type Poster = (typeof POSTERS)[number]

export interface Role {
  /** Below 2^53, digits only; never reused. */
  id: number
  /** The character number under which detail pages know the role, for instance `C1001`. */
  characterNo: string
  /** Folder of the role's files and voices: lower-case letters. */
  folder: string
  /** Folder of its voices, if that is another: roles that people made share theirs. */
  voice?: string
  /** Whoever made it. */
  author?: number
  /** Only people with its link find it. */
  isUnlisted?: boolean
  name: Texts
  /** Who the role is, in two to four sentences. */
  persona: Texts
  /** One line for lists and cards. */
  shortDesc: Texts
  gender: 'male' | 'female'
  age: string
  /** A category of the square; roles may share one. */
  category: Texts
  /** Colour of the role's card, `#RRGGBB`. */
  color: string
  pictures: {
    /** Square. */
    avatar: MediaFile
    /** Portrait with its background. */
    portrait: MediaFile
    /** The same figure cut out, transparent around it. */
    cutout: MediaFile
    /** In its parcel, for who has just chosen it; as large as the poster `gift`. */
    gift?: MediaFile
  }
  /** The first one is worn from the start. */
  outfits: Outfit[]
  /** The first one is shown from the start; each belongs to an outfit. */
  scenes: Scene[]
  /** What the role likes to talk about, with the words by which it notices. Lines are tagged with `topic`. */
  interests: Interest[]
  lines: Line[]
  /** Pictures that it offers for diamonds. */
  photos?: PaidPhoto[]
  /** Short films of its day, the first ones for everybody. */
  films?: { film: MediaFile; cover: MediaFile }[]
  /** What unlocking it costs, in diamonds; 120 without it. */
  price?: number
  /** Its trial time has ended: it is listed, but can't be talked to. */
  expired?: boolean
  /** Not among the home roles until somebody unlocks it in the square. */
  locked?: boolean
}

interface Outfit {
  id: number
  name: Texts
  /** The figure in this outfit, cut out. */
  cutout: MediaFile
  /** The outfit's interaction pack as the server sends it, with media files instead of addresses, and `Texts`. */
  interaction?: Record<string, unknown>
}

interface PaidPhoto {
  /** What everybody sees. */
  blurred: MediaFile
  clear: MediaFile
  /** In diamonds. */
  price: number
}

/**
 * A storyboard as the app gets it, with two differences: every address (`anim`, `url`, `background`) is a media file,
 * and what can be worked out (MD5s, ids, end time) is left out.
 */
export interface Scene {
  /** Lower-case letters, unique within the role. */
  id: string
  /** An outfit of the role. */
  outfit: number
  /** A short caption on the screen. */
  shortDesc: Texts
  description: Texts
  /**
   * `dialog.animationGroups` holds the calm clips under the key `cal` (two or more, one with
   * `tags: { specialCalmFlag: true }`) and one group for each expression that the role's lines name.
   */
  data: Pick<NonNullable<Storyboard['data']>, 'backgroundDetail' | 'cgDetails' | 'dialog'>
}

export interface Interest {
  topic: string
  words: Words
}

/** What a line answers to, besides the role's own interests. A line with no other use is tagged `any`. */
export const INTENTS = [
  'danger', // somebody may harm themselves
  'first', // somebody comes for the first time, and the role speaks first
  'again', // they are back on another day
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
  'angry', // at somebody else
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
  'name', // people tell their own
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
  'done', // whatever else somebody does in brackets
  'senses', // can you see me, do you hear this
  'phone', // the time, an alarm, the battery
  'flirt', // a kiss, and more than that
  'laugh',
  'pardon', // an answer that wasn't understood, or wasn't good
  'unsure', // maybe, no idea, never mind
  'question', // any other question
  'trouble', // small things that went wrong
  'nice', // small things that are good
  'answer', // whatever is said to a question of the role
  'photo', // a picture was sent
  'silence', // a text without words: "…", only emoji
  'listen', // go on; a line with "any" that fits whatever was said
  'any',
] as const
export type Intent = (typeof INTENTS)[number]

export interface Line {
  /** Lower-case letters, digits and hyphens, unique within the role; names the voice files. */
  id: string
  /** Intents and topics of interests that this line answers; `tea?` is a question about tea, `tea` is not. */
  to: string[]
  /** Key of the animation group that goes with it, as the role's scenes name it; none keeps the role calm. */
  expression?: string
  /** One entry a sentence, one to four of them; see `isAction`. */
  text: InLanguages<string[]>
  /** Said after the first sentence, because of what the role was shown. */
  aside?: Line
  /** Takes the role to another of its scenes. */
  scene?: string
  /** Comes with a picture that the role offers. */
  hasPhoto?: boolean
  /** What people might answer: offered as reply suggestions. */
  replies?: Texts[]
}

/** A sentence wholly in brackets describes what the role does: it is read, and heard only on request. */
export const isAction = (sentence: string) => /^[(（].*[)）]$/s.test(sentence.trim())

/** Where the voice of a line lies: one voice file (`voice.ts`) for each language. */
export const voiceFile = (
  { voice, folder }: Pick<Role, 'voice' | 'folder'>,
  line: Line,
  language: Spoken,
): MediaFile => `voices/${voice ?? folder}/${line.id}.${language}.voice`

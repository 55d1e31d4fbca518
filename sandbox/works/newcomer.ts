/*
 * Turns the answers a user gave in the role form, once published, into a role like the world's
 * own. Answers are read from nested steps by dotted paths, and a missing one falls back to another
 * field or a default instead of failing. The persona's texts are searched for signs that decide
 * the manner of speaking and the interests, and these two in turn select the role's lines. Figure,
 * voice, outfits and scenes are then put together around them. Finished roles are cached by their
 * published version, and versions that aren't ready yet are left out.
 */
import type { Person } from '../Records'
import { FIGURES } from '../world/newcomers/figures'
import { linesOf, MANNERS, type Manner, newcomerLines } from '../world/newcomers/newcomerLines'
import { NEWCOMER_VOICES } from '../world/newcomers/newcomerVoices'
import { scene } from '../world/roles/telling'
import { touchesOfAnybody } from '../world/touches'
import type { Interest, Role, Texts } from '../world/types'
import { speaksOf } from '../world/understand'
import { TOPICS, type Words } from '../world/words'
import { likenessOf } from './clonedVoices'
import { known } from './form'
import type { PublishedWork, Steps, Work } from './Work'
import { clipsOf, cutoutOf, livedIn } from './wardrobe'

/**
 * Users' own words aren't translated, so both languages get the same text.
 */
const same = (text: string): Texts => ({ en: text, zh: text })

type Inner = Record<string, unknown>
/**
 * A step that is missing anywhere along the path makes the result undefined rather than an error.
 */
const at = (steps: Steps, path: string): unknown =>
  path.split('.').reduce<unknown>((inner, name) => (inner as Inner | undefined)?.[name], steps)
/**
 * The order of the paths is their priority. Empty texts and values of other types, such as
 * numbers, are passed over; if nothing is left, the result is empty.
 */
const textAt = (steps: Steps, ...paths: string[]): string =>
  paths
    .map(path => at(steps, path))
    .find((value): value is string => typeof value === 'string' && value !== '') ?? ''

/** Yields all texts of the persona, whatever their field. */
function* words(value: unknown): Generator<string> {
  // Arrays are searched like objects, while numbers, booleans and null yield nothing.
  if (typeof value === 'string') yield value
  else if (value && typeof value === 'object') for (const inner of Object.values(value)) yield* words(inner)
}

/** Checks each text on its own, because they may be in different languages. */
const isAbout = (texts: string[], signs: Words) => texts.some(text => speaksOf(text, signs))

const SIGNS: Record<Manner, { en: string; zh: string }> = {
  warm: { en: 'kind|warm*|gentle|soft*|caring|sweet|calm|patient', zh: '温柔|温暖|体贴|善良|耐心|治愈' },
  cool: {
    en: 'cold|cool|quiet|silent|strict|distant|serious|proud|aloof',
    zh: '冷|高傲|沉默|话不多|严肃|毒舌|傲娇|寡言',
  },
  lively: {
    en: 'lively|cheerful|funny|playful|loud|curious|bubbly|energetic|wild',
    zh: '活泼|开朗|搞笑|调皮|好奇|元气|话多|热情',
  },
}

/** Chooses the way of speaking by the chosen tone or the persona; `warm` by default. */
function mannerOf(steps: Steps, persona: string[]): Manner {
  // The form translates labels but not values, so the tone arrives in Chinese in every language. A
  // chosen tone wins over the persona.
  const tone = textAt(steps, 'dialogueStyle.dialogueTone')
  if (tone === '偏冷酷') return 'cool'
  if (tone === '偏热情') return 'lively'
  return MANNERS.find(manner => isAbout(persona, SIGNS[manner])) ?? 'warm'
}

function interestsOf(persona: string[]): Interest[] {
  const topics = Object.entries(TOPICS).map(([topic, words]) => ({ topic, words }))
  // Topics without a line for newcomers are dropped, as the role would have nothing to say about
  // them.
  const spoken = topics.filter(({ topic }) => newcomerLines.some(({ to }) => to.includes(topic)))
  const own = spoken.filter(({ words }) => isAbout(persona, words))
  // A persona that mentions none of the topics gets the first two, so that the role still has
  // interests.
  return own.length ? own : spoken.slice(0, 2)
}

/**
 * The key is the published version, not the work, so a new version needs a new object. Changes
 * inside the same object don't reach a role that is already made.
 */
const made = new WeakMap<PublishedWork, Role>()

/** Returns the published version as a role of the world. Cached, so that it is the same object every time. */
export function newcomer(work: Work, out: PublishedWork, author: Person): Role {
  const before = made.get(out)
  if (before) return before
  const { steps } = out
  const gender = at(steps, 'characterAppearance.appearanceSetting.gender')
  const persona = [...words(steps.characterProfile)]
  const race = textAt(
    steps,
    'characterProfile.characterProfileCustom.raceCustom',
    'characterProfile.baseInfo.race',
  )
  // Race comes before gender here: a non-human man gets the spirit's figure but remains `male`
  // below. Any gender other than 1, even a missing one, counts as female.
  const figure = race === '非人类' ? FIGURES.spirit : gender === 1 ? FIGURES.man : FIGURES.woman
  const about = textAt(
    steps,
    'characterProfile.characterProfileCustom.roleSetting',
    'characterProfile.characterFate.present',
    'characterProfile.worldView.background',
    'characterProfile.otherDescriptionsInput',
    'publishSettings.authorNote',
  )
  const manner = mannerOf(steps, persona)
  const interests = interestsOf(persona)
  const voiceId = likenessOf(author, at(steps, 'dialogueStyle.voice'))
  const voice = NEWCOMER_VOICES.find(({ id }) => id === voiceId) ?? NEWCOMER_VOICES[0]!
  // May be the form's word for “unknown”. `known` empties that below, and the category becomes
  // “Newcomers”.
  const occupation = textAt(
    steps,
    'characterProfile.characterProfileCustom.occupationCustom',
    'characterProfile.baseInfo.occupation',
  )
  const age = textAt(
    steps,
    'characterProfile.characterProfileCustom.ageCustom',
    'characterProfile.baseInfo.age',
  )
  const name = textAt(
    steps,
    'characterProfile.characterProfileCustom.nameCustom',
    'characterProfile.baseInfo.name',
  )
  // Read again although `about` may already have fallen back to it, because the short description
  // prefers the note. Without a usable one it takes the first sentence of `about`: “Mends lamps.
  // Speaks little.” gives “Mends lamps.”
  const note = textAt(steps, 'publishSettings.authorNote')
  // Must be the number 1 to be listed; a missing status leaves the role unlisted.
  const isUnlisted = at(steps, 'publishSettings.privateStatus') !== 1
  // The scenes and touches below use the same `seen`, so they match the outfit. Without outfits,
  // both lists are empty and the role's cutout comes from the portrait.
  const outfits = out.outfits.map(({ id, name, cutout, picture }) => ({
    id,
    name: same(name),
    /** The picture for the home screen. */
    seen: cutout ?? picture ?? out.portrait,
  }))
  const role: Role = {
    id: work.id,
    characterNo: work.characterNo,
    folder: `newcomer-${work.id}`,
    voice: `newcomer-${voice.id}`,
    author: author.id,
    isUnlisted,
    name: same(name),
    persona: same(about),
    // The simple form sends the name as the note.
    shortDesc: same(note && note !== name ? note : about.split(/(?<=[.!?。！？])/)[0]!),
    gender: gender === 1 ? 'male' : 'female',
    age: known(age) ?? '',
    category: known(occupation) ? same(occupation) : { en: 'Newcomers', zh: '新朋友' },
    color: figure.color,
    pictures: {
      avatar: out.portrait,
      portrait: out.portrait,
      cutout: cutoutOf(outfits[0]?.seen ?? out.portrait),
    },
    outfits: outfits.map(({ id, name, seen }) => ({
      id,
      name,
      cutout: cutoutOf(seen),
      interaction: touchesOfAnybody(clipsOf(seen, figure.folder)),
    })),
    scenes: outfits.map((outfit, index) => {
      // One scene for each outfit, with the ids `town`, `town-1`, `town-2` and so on.
      const town = scene(figure.folder, {
        id: index ? `town-${index}` : 'town',
        look: 1,
        outfit: outfit.id,
        shortDesc: {
          en: 'Just arrived',
          zh: '刚刚到来',
          es: 'Acaba de llegar',
          ja: '着いたばかり',
          ko: '막 도착했어요',
        },
        description: {
          en: 'The evening is mild. Somebody has come a long way, and looks at you.',
          zh: '夜晚很温和。有人远道而来，正看着你。',
          es: 'La noche es suave. Alguien ha venido de lejos y te mira.',
          ja: 'おだやかな夜。遠くから来ただれかが、あなたを見ている。',
          ko: '포근한 저녁. 멀리서 온 누군가가 당신을 바라보고 있다.',
        },
      })
      return { ...town, data: livedIn(town.data, outfit.seen) }
    }),
    interests,
    // "You gave me my name" only suits the role's author.
    lines: linesOf(manner, interests).filter(line => isUnlisted || line.id !== 'who-1'),
    locked: true,
    price: Number(at(steps, 'publishSettings.pricing')) || 0,
  }
  made.set(out, role)
  return role
}

/** Returns all published roles of users. */
export const newcomers = (people: Person[]): Role[] =>
  people.flatMap(person =>
    (person.works ?? []).flatMap(work =>
      work.out && (work.out.isAgain || work.out.readyAt <= Date.now())
        ? newcomer(work, work.out, person)
        : [],
    ),
  )

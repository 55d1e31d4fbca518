import { expect, test } from 'vitest'
import { hits } from '../../src/page/touch/hitRegions'
import type { OutfitPack } from '../../src/page/touch/OutfitPack'
import { Files } from '../Files'
import type { Person } from '../Records'
import { newcomer } from '../works/newcomer'
import type { Work } from '../works/Work'
import { TOUCH_TOPICS, touchTopic } from './touches'
import { INTENTS, type MediaFile, type Role, type Spoken, type Texts, TRANSLATED, voiceFile } from './types'
import { readVoice } from './voice'
import { world } from './world'

const files = new Files(world.media)
const LANGUAGES: Spoken[] = ['en', 'zh']

function* mediaOf({
  pictures,
  outfits,
  scenes,
  photos = [],
  films = [],
}: Role): Generator<MediaFile | undefined> {
  yield* Object.values(pictures)
  for (const { cutout, interaction } of outfits) {
    yield cutout
    yield* [...JSON.stringify(interaction ?? {}).matchAll(/Url":"([^"]+)/g)].map(([, file]) => file)
  }
  for (const { data } of scenes) {
    yield data.backgroundDetail?.background
    for (const { anim, videos = [] } of data.cgDetails ?? []) yield* [anim, ...videos.map(({ url }) => url)]
    for (const group of data.dialog?.animationGroups ?? [])
      yield* group.animations?.map(({ anim }) => anim) ?? []
  }
  for (const { blurred, clear } of photos) yield* [blurred, clear]
  for (const { film, cover } of films) yield* [film, cover]
}

/** A role for each figure, each with another way of speaking. */
const made = [
  ['Rowan', 1, 'Quiet and serious. He likes the sea.'],
  ['Hazel', 2, 'A cheerful beekeeper who reads books.'],
  ['Wisp', 3, 'A kind spirit of the forest.'],
].map(([nameCustom, gender, roleSetting], index) => {
  const raceCustom = gender === 3 ? '非人类' : '人类'
  const steps = {
    characterAppearance: { appearanceSetting: { gender } },
    characterProfile: { characterProfileCustom: { nameCustom, raceCustom, roleSetting } },
  }
  const out = { steps, portrait: 'pictures/gift.webp', isQuick: true, outfits: [{ id: 1, name: 'First' }] }
  const work: Work = { id: index, characterNo: `U${index}`, changedAt: 0, source: 1, outfits: [] }
  return newcomer(work, { ...out, readyAt: 0, isAgain: false }, { id: 1 } as Person)
})

test.each([...world.roles, ...made].map(role => [role.name.en, role] as const))(
  'nothing is missing of %s',
  (_name, role) => {
    const { lines, scenes, outfits, interests } = role
    const groups = scenes.map(
      ({ data }) => new Set(data.dialog?.animationGroups?.map(({ emoji = '' }) => emoji)),
    )
    const topics = new Set<string>([
      ...INTENTS,
      ...TOUCH_TOPICS,
      ...interests.flatMap(({ topic }) => [topic, `${topic}?`]),
    ])
    const faults = [
      ...[...mediaOf(role)].filter(file => !files.find(file ?? '')).map(file => `no file ${file}`),
      ...scenes
        .filter(({ outfit }) => !outfits.some(({ id }) => id === outfit))
        .map(({ id }) => `outfit of ${id}`),
      ...outfits
        .flatMap(({ interaction }) => (interaction?.slots ?? []) as { id: string; userUtterance: Texts }[])
        .filter(({ userUtterance: { en } }) => !lines.some(({ to }) => to.includes(touchTopic(en)!)))
        .map(({ id }) => `no answer to a touched ${id}`),
      ...groups.filter(group => !group.has('cal')).map(() => 'a scene without calm clips'),
      ...lines.flatMap(({ id, to, expression, scene, text }) => [
        ...to.filter(topic => !topics.has(topic)).map(topic => `${id}: topic ${topic}`),
        ...(expression && !groups.every(group => group.has(expression)) ? [`${id}: clip ${expression}`] : []),
        ...(scene && !scenes.some(known => known.id === scene) ? [`${id}: scene ${scene}`] : []),
        ...(lines.filter(line => line.id === id).length > 1 ? [`${id}: twice`] : []),
        ...TRANSLATED.filter(language => !text[language]).map(language => `${id}: not in ${language}`),
        ...LANGUAGES.filter(language => {
          const voice = files.read(voiceFile(role, lines.find(line => line.id === id)!, language))
          return voice && readVoice(voice).sentences.length !== text[language].length
        }).map(language => `${id}: the ${language} voice has other sentences than the text`),
      ]),
    ]
    expect(faults).toEqual([])
    expect(lines.filter(({ to }) => to.includes('any')).length).toBeGreaterThan(5)
  },
)

test.each([...world.roles, ...made].map(role => [role.name.en, role] as const))(
  'wherever a friend taps %s, there is an answer',
  (_name, { outfits }) => {
    for (const { interaction } of outfits) {
      const { slots } = interaction as unknown as OutfitPack
      const tapped = slots.filter(({ gesture }) => gesture.kind === 'poke' && gesture.count === 1)
      const places = slots.flatMap(({ regions }) => regions.flat())
      expect(places.filter(place => !tapped.some(slot => hits(slot, place)))).toEqual([])
    }
  },
)

test('whoever lives in the square has a face, a home, a voice and six languages', () => {
  const faults = (world.neighbours ?? []).flatMap(role => [
    ...[...mediaOf(role)].filter(file => !files.find(file ?? '')).map(file => `no file ${file}`),
    ...role.lines.flatMap(line =>
      LANGUAGES.map(language => voiceFile(role, line, language)).filter(file => !files.find(file)),
    ),
    ...[role.name, role.shortDesc, role.persona].flatMap(texts =>
      [...LANGUAGES, ...TRANSLATED].filter(tag => !texts[tag]).map(tag => `${role.folder}: no ${tag}`),
    ),
  ])
  expect(faults).toEqual([])
})

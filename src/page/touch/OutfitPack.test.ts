import { expect, test } from 'vitest'
import { characterPack, type OutfitSlot, unlockedByLiking, usablePack } from './OutfitPack'

const region = [
  [0, 0],
  [1, 0],
  [1, 1],
]
const slot = (change: object = {}) => ({
  id: 'hat',
  videoUrl: 'https://media/hat.mp4',
  sideMaskUrl: 'https://media/hat-mask.mp4',
  userUtterance: 'May I?',
  regions: [region],
  gesture: { kind: 'poke', count: 1, gapMs: 300 },
  ...change,
})
const pack = (slots: object[], change: object = {}) => ({ version: 1, enabled: true, slots, ...change })
const ids = (found: { slots: OutfitSlot[] } | null) => found?.slots.map(({ id }) => id) ?? null

test.each([
  [{ enabled: true }, true],
  [{ enabled: false }, false],
  [{ id: '' }, false],
  [{ minLikingLevel: 3 }, true],
  [{ minLikingLevel: 0 }, false],
  [{ minLikingLevel: '2' }, false],
  [{ videoUrl: 'HTTP://media/x.mp4' }, true],
  [{ videoUrl: 'https://media' }, false],
  [{ userUtterance: '  ' }, false],
  [{ regions: [] }, false],
  [{ regions: [region.slice(1)] }, false],
  [{ regions: [[...region, [1.01, 0.5]]] }, false],
  [{ gesture: { kind: 'poke', count: 0, gapMs: 300 } }, false],
  [{ gesture: { kind: 'poke', count: 2.5, gapMs: 300 } }, false],
  [{ gesture: { kind: 'poke', count: 1 } }, false],
  [{ gesture: { kind: 'rub', durationMs: 0 } }, false],
  [{ gesture: { kind: 'lift', distance: 1 } }, true],
  [{ gesture: { kind: 'lift', distance: 1.2 } }, false],
  [{ gesture: null }, false],
])('a slot with %j is usable: %s', (change, isUsable) => {
  expect(ids(usablePack(pack([slot(change)])))).toEqual(isUsable ? ['hat'] : null)
})

test.each([[{ version: '1' }], [{ enabled: undefined }], [{ slots: {} }]])(
  'a pack with %j is refused whole',
  change => expect(usablePack(pack([slot()], change))).toBeNull(),
)

test('of two slots with one name the first that is usable stays', () => {
  const found = usablePack(
    pack([slot({ regions: [] }), slot({ travel: 1 }), slot({ travel: 2 }), slot({ id: 'coat' })]),
  )
  expect(found?.slots.map(({ id, travel }) => [id, travel])).toEqual([
    ['hat', 1],
    ['coat', undefined],
  ])
})

const variant = (change: object = {}) => ({
  id: 'a',
  videoUrl: 'https://media/a.mp4',
  sideMaskUrl: 'https://media/a-mask.mp4',
  ...change,
})

test.each([
  [[variant()], [0.3, 1], 1],
  [[variant({ weight: 0 })], [0.3, 1], 0],
  [[variant({ id: ' ' })], [0.3, 1], 0],
  [[variant(), variant()], [0.3, 1], 0],
  [[variant()], [0.3, 0.2, 1], 0],
  [[variant()], [0.5], 0],
  [[variant()], [], 0],
])('a slot keeps only faultless variants (%#)', (variants, chanceSteps, kept) => {
  const found = usablePack(pack([slot({ variants, variantPolicy: { chanceSteps } })]))
  expect(found?.slots[0]?.variants).toHaveLength(kept)
})

test('the role plays masked clips, or none at all', () => {
  const policy = { variantPolicy: { chanceSteps: [1] } }
  const found = characterPack(pack([slot({ variants: [variant()], ...policy })]))
  const [{ videoUrl, variants }] = found!.slots as [OutfitSlot]
  expect([videoUrl, variants?.[0]?.videoUrl]).toEqual([
    'https://media/hat-mask.mp4',
    'https://media/a-mask.mp4',
  ])
  expect(characterPack(pack([slot(), slot({ id: 'coat', sideMaskUrl: undefined })]))).toBeNull()
})

test.each([
  [undefined, undefined, true],
  [1, 'unknown', true],
  [3, 3, true],
  [3, '3', true],
  [4, 3, false],
  [2, undefined, false],
])('level %s is open to level %s: %s', (minLikingLevel, level, isOpen) => {
  expect(unlockedByLiking(slot({ minLikingLevel }) as OutfitSlot, level)).toBe(isOpen)
})

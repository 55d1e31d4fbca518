import type { Work } from '../works/Work'

/** Returns a published role made by a user. */
export const madeRole = (nameCustom = 'Juniper', id = 9000): Work => ({
  id,
  characterNo: `U${id}`,
  changedAt: 0,
  source: 1,
  isClosed: true,
  outfits: [],
  out: {
    steps: {
      characterProfile: { characterProfileCustom: { nameCustom } },
      publishSettings: { privateStatus: 1 },
    },
    portrait: 'girl/outfit-1/portrait.webp',
    isQuick: true,
    outfits: [{ id: 1, name: 'Apron' }],
    readyAt: Date.now(),
    isAgain: false,
  },
})

/** Returns a published role with a drawn outfit, as an update needs it. */
export const dressedRole = (): Work => {
  const dialoguePortrait = { picture: 'girl/outfit-1/portrait.webp', readyAt: 0 }
  return { ...madeRole(), outfits: [{ clothNo: '1', name: 'Apron', scene: '', tag: 0, dialoguePortrait }] }
}

/** Returns a role that isn't published yet, with the draft of one form. */
export const begunRole = (mode: 'quick' | 'expert'): Work => ({
  ...dressedRole(),
  isClosed: false,
  out: undefined,
  wasQuick: mode === 'quick',
  ...(mode === 'quick'
    ? { quick: { portrait: '/storage/bees.jpg', answers: { name: 'Juniper' } } }
    : { expert: { fullBody: 'girl/outfit-1/portrait.webp', steps: {} } }),
})

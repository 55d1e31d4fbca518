import type { Work } from '../works/Work'

/** A role that somebody made and that is out. */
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

/** With an outfit that is drawn, so that a change of it can be sent off. */
export const dressedRole = (): Work => {
  const dialoguePortrait = { picture: 'girl/outfit-1/portrait.webp', readyAt: 0 }
  return { ...madeRole(), outfits: [{ clothNo: '1', name: 'Apron', scene: '', tag: 0, dialoguePortrait }] }
}

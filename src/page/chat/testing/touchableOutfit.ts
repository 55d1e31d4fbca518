const corners = [
  [0, 0],
  [1, 0],
  [1, 1],
]
const hat = {
  id: 'hat',
  videoUrl: 'https://media/hat.mp4',
  sideMaskUrl: 'https://media/hat-mask.mp4',
  userUtterance: 'May I?',
  regions: [corners],
  gesture: { kind: 'poke', count: 1, gapMs: 300 },
}

/** An outfit whose hat can be touched, as servers describe it. */
export const touchableOutfit = {
  clothId: 'lamps',
  interaction: { version: 1, enabled: true, slots: [hat] },
}

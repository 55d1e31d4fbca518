import type { Line } from './types'

const gesture = (expression: string, en: string, zh: string): Line => ({
  id: `gesture-${expression}`,
  to: [],
  text: { en: [`(${en})`], zh: [`（${zh}）`] },
})

/** What any role does while it says a line without stage directions, for who wants to read of it. */
export const GESTURES: Line[] = [
  gesture('calm', 'leans a little closer', '往你身边靠了靠'),
  gesture('happy', 'beams at you', '冲你笑弯了眼'),
  gesture('sad', 'looks down for a moment', '低头沉默了一会儿'),
  gesture('surprised', 'looks up with wide eyes', '睁大了眼睛'),
  gesture('shy', 'looks away, smiling', '笑着别过脸去'),
  gesture('curious', 'tilts the head', '歪了歪头'),
]

/** The one that goes with a face. */
export const gestureFor = (expression = 'calm'): Line =>
  GESTURES.find(({ id }) => id === `gesture-${expression}`) ?? GESTURES[0]!

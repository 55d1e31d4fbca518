import { W } from '../../../look/LayoutScale'

/** So much of the portrait stays clear on a phone that is high enough. */
const CLEAR = 1000
/** What has to be seen below it without scrolling: name, facts, and the button over them. */
const NEEDED = 580

/** Where the words begin: under the role's face, whatever the phone. */
export const wordsBegin = (height: number) => Math.min(W(CLEAR), Math.max(W(NEEDED) / 2, height - W(NEEDED)))

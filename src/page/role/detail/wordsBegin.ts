import { W } from '../../../look/LayoutScale'

/** Design units of the portrait that stay uncovered on a tall window. */
const CLEAR = 1000
/** Design units below the portrait that have to be visible without scrolling: name, facts and the main button. */
const NEEDED = 580

/** Distance of the text from the window's top, in points: below the role's face. */
export const wordsBegin = (height: number) => Math.min(W(CLEAR), Math.max(W(NEEDED) / 2, height - W(NEEDED)))

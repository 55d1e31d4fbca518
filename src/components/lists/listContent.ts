import { W } from '../../look/LayoutScale'

/** Padding and gaps of a list of cards, for `contentContainerStyle`. */
export const listContent = () => ({ paddingTop: W(24), paddingHorizontal: W(42), gap: W(24) })

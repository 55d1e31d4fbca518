import { W } from '../../look/LayoutScale'

/** Cards under each other, from the page's side to its other side. */
export const listContent = () => ({ paddingTop: W(24), paddingHorizontal: W(42), gap: W(24) })

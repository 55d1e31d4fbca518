import { getLayoutScaleWidth } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'

/** Scales lengths of the sign-in pages, which are designed for a width of 390 points. */
export const S = (points: number) => (points / 390) * getLayoutScaleWidth()

export const colors = {
  background: Palette.page,
  card: '#26263D',
  border: '#4B4561',
  primary: '#9373F8',
  text: '#F5F1FC',
  muted: '#ABA4BD',
  link: '#C6ABF0',
  error: '#FFB4AB',
} as const

import { getLayoutScaleWidth } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'

/** Points of a phone that is 390 of them wide, on which the sign-in pages are drawn. */
export const S = (points: number) => (points / 390) * getLayoutScaleWidth()

/** The sign-in pages' own palette. */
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

import { Palette } from '../../look/Palette'

/** How pulling a list down looks on dark pages: iPhones know one colour, Androids draw it on a disc of another. */
export const REFRESH_SIGN = {
  tintColor: Palette.text,
  colors: [Palette.text],
  progressBackgroundColor: Palette.card,
}

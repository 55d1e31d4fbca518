import { Palette } from '../../look/Palette'

/** Colours of the pull-to-refresh spinner on dark pages; the disc behind it exists on Android only. */
export const REFRESH_SIGN = {
  tintColor: Palette.text,
  colors: [Palette.text],
  progressBackgroundColor: Palette.card,
}

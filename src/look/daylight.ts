import { Palette } from './Palette'

/** Props for pages that stay light in the dark app. */
export const DAYLIGHT = {
  ground: { style: { backgroundColor: Palette.daylight } },
  bar: { titleColor: Palette.ink, backIconColor: Palette.ink },
}

import { textShadowRadius } from '../native/views/textShadowRadius'
import { W } from './LayoutScale'
import { alpha, Palette } from './Palette'

/** Shadow for text over a picture of any brightness. Longer text also has a dark gradient behind it. */
export const overScene = () => ({
  textShadowColor: alpha(Palette.night, 0.9),
  // iOS draws no shadow without an offset.
  textShadowOffset: { width: 0, height: 0 },
  textShadowRadius: textShadowRadius(W(12)),
})

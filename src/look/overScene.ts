import { textShadowRadius } from '../native/views/textShadowRadius'
import { W } from './LayoutScale'
import { alpha, Palette } from './Palette'

/** For words that stand over a picture of any brightness; under more than a line lies a haze besides. */
export const overScene = () => ({
  textShadowColor: alpha(Palette.night, 0.9),
  // iPhones draw no shadow without it.
  textShadowOffset: { width: 0, height: 0 },
  textShadowRadius: textShadowRadius(W(12)),
})

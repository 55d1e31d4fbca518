import { View, type ViewStyle } from 'react-native'
import { isAndroid } from '../../../src/native/platform'
import type { BlurViewProps } from '../../../src/native/views/BlurView'

type Films = Record<BlurViewProps['blurType'], [grey: number, opacity: number]>

/** Tint of the strongest blur on phones; the opacity is proportional to `blurAmount`. */
const FILMS: Films = isAndroid
  ? { light: [249, 0.78], dark: [25, 0.78] }
  : { light: [255, 0.3], dark: [28, 0.73] }
const STRONGEST = 33

export function BlurView({ blurType, blurAmount = 10, style, ...view }: BlurViewProps) {
  const [grey, opacity] = FILMS[blurType]
  const glass = {
    backgroundColor: `rgba(${grey}, ${grey}, ${grey}, ${opacity * Math.min(1, blurAmount / STRONGEST)})`,
    backdropFilter: isAndroid ? undefined : `blur(${blurAmount}px) saturate(1.3)`,
  } as ViewStyle
  return <View {...view} style={[glass, style]} />
}

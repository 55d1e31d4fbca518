import { View, type ViewStyle } from 'react-native'
import type { BlurViewProps } from '../../src/native/BlurView'
import { isAndroid } from '../../src/native/platform'

const FILMS = { light: '249,249,249', dark: '25,25,25' }

export function BlurView({ blurType, blurAmount = 10, style, ...view }: BlurViewProps) {
  const glass = {
    backgroundColor: `rgba(${FILMS[blurType]},${Math.min(0.8, 0.1 + blurAmount * 0.02)})`,
    backdropFilter: isAndroid ? undefined : `blur(${blurAmount}px) saturate(1.3)`,
  } as ViewStyle
  return <View {...view} style={[glass, style]} />
}

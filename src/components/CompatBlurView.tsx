import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { Palette } from '../look/Palette'
import { BlurView, type BlurViewProps } from '../native/views/BlurView'

type CompatBlurViewProps = Omit<Partial<BlurViewProps>, 'children' | 'style'> & {
  enable?: boolean
  style?: StyleProp<ViewStyle>
  overlayColor?: string
  overlayOpacity?: number
  /** Style of the plain view that is shown when `enable` is false. */
  compatStyle?: StyleProp<ViewStyle>
}

/** A blurred layer for the background of other content; takes no children. */
export function CompatBlurView({
  enable = false,
  style,
  overlayColor,
  overlayOpacity,
  compatStyle,
  ...blur
}: CompatBlurViewProps) {
  if (!enable) return <View style={[style, compatStyle]} />
  const film = { backgroundColor: overlayColor ?? Palette.card, opacity: overlayOpacity ?? 0.8 }
  return (
    <View style={[styles.container, style]}>
      <BlurView blurType="light" blurAmount={15} {...blur} style={StyleSheet.absoluteFill} />
      <View style={[StyleSheet.absoluteFill, film]} />
    </View>
  )
}

const styles = StyleSheet.create({
  container: { overflow: 'hidden' },
})

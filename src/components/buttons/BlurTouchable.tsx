import type { ReactNode } from 'react'
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { BlurView, type BlurViewProps } from '../../native/views/BlurView'
import { TouchableOpacity } from '../basic/TouchableOpacity'

type BlurTouchableProps = Omit<Partial<BlurViewProps>, 'children' | 'style'> & {
  onPress?: () => void
  style?: StyleProp<ViewStyle>
  /** Dims while pressed. */
  touchEffect?: boolean
  /** Blurs the content itself, which becomes a backdrop. */
  bgLayer?: boolean
  children?: ReactNode
}

/** A button with a blurred background. */
export function BlurTouchable({
  onPress,
  style,
  touchEffect = false,
  bgLayer = false,
  children,
  testID,
  accessibilityLabel,
  ...blur
}: BlurTouchableProps) {
  const touchable = (
    <TouchableOpacity
      testID={testID}
      accessibilityLabel={accessibilityLabel}
      activeOpacity={touchEffect ? 0.2 : 1}
      onPress={onPress}
    >
      {children}
    </TouchableOpacity>
  )
  return (
    <View style={[styles.container, style]}>
      {bgLayer && touchable}
      <BlurView
        blurType={bgLayer ? 'dark' : 'light'}
        blurAmount={bgLayer ? 10 : 5}
        pointerEvents="none"
        {...blur}
        style={StyleSheet.absoluteFill}
      />
      {!bgLayer && touchable}
    </View>
  )
}

const styles = StyleSheet.create({
  container: { overflow: 'hidden' },
})

import { Animated, View } from 'react-native'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { safeArea } from '../../../native/safeArea'
import { LinearGradient } from '../../../native/views/LinearGradient'
import { wordsBegin } from './wordsBegin'

interface TitleShadeProps {
  color: string
  /** Of the window, in points. */
  height: number
  scrolled: Animated.Value
}

/** Background of the title bar: fades in when the role's name scrolls under it. */
export function TitleShade({ color, height, scrolled }: TitleShadeProps) {
  const bar = safeArea.getInsets().top + W(96)
  const arrives = wordsBegin(height) - bar
  const opacity = scrolled.interpolate({
    inputRange: [arrives - W(160), arrives],
    outputRange: [0, 1],
    extrapolate: 'clamp',
  })
  return (
    <Animated.View pointerEvents="none" style={[styles.bar, { opacity }]}>
      <View style={{ height: bar, backgroundColor: color }} />
      <LinearGradient colors={[color, `${color}00`]} style={styles.fade} />
    </Animated.View>
  )
}

const styles = responsiveStyles(() => ({
  bar: { position: 'absolute', left: 0, right: 0, top: 0 },
  fade: { height: W(40) },
}))

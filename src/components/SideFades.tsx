import { StyleSheet, View } from 'react-native'
import { LinearGradient } from '../native/views/LinearGradient'
import { LEFT, RIGHT } from './buttons/GradientButton'

/**
 * Fades the sides of a picture into the background `color` (`#RRGGBB`), for wide windows in which the picture doesn't
 * fill the width.
 */
export const SideFades = ({ color }: { color: string }) => (
  <View style={[StyleSheet.absoluteFill, styles.sides]}>
    <LinearGradient colors={[color, `${color}00`]} start={LEFT} end={RIGHT} style={styles.side} />
    <LinearGradient colors={[`${color}00`, color]} start={LEFT} end={RIGHT} style={styles.side} />
  </View>
)

const styles = StyleSheet.create({
  // One point wider than the picture: rounding would leave a bright line at its edge.
  sides: {
    left: -1,
    right: -1,
    flexDirection: 'row',
    justifyContent: 'space-between',
    pointerEvents: 'none',
  },
  side: { width: '18%' },
})

import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { PIXEL } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'

/** A vertical dashed line as high as its box. Phones can dash only a whole border, so one side of a frame is shown. */
export const DashedLine = ({ style }: { style?: StyleProp<ViewStyle> }) => (
  <View style={[styles.line, style]}>
    <View style={styles.frame} />
  </View>
)

const WIDTH = 1.5 * PIXEL

const styles = StyleSheet.create({
  line: { width: WIDTH, overflow: 'hidden', pointerEvents: 'none' },
  frame: {
    position: 'absolute',
    top: -WIDTH,
    bottom: -WIDTH,
    left: 0,
    width: 10,
    borderWidth: WIDTH,
    borderStyle: 'dashed',
    borderColor: alpha(Palette.light, 0.4),
  },
})

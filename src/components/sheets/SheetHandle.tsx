import { View } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'

/** The small bar at the top of a sheet that can be swiped down. */
export const SheetHandle = () => <View style={styles.bar} />

const styles = responsiveStyles(() => ({
  bar: {
    width: W(72),
    height: W(8),
    marginVertical: W(16),
    borderRadius: W(4),
    alignSelf: 'center',
    backgroundColor: alpha(Palette.light, 0.24),
  },
}))

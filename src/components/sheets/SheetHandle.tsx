import { StyleSheet, View } from 'react-native'
import { W } from '../../look/LayoutScale'
import { responsiveStyles } from '../../look/responsiveStyles'

/** The small bar at the head of a sheet: it says that a finger can pull it down. */
export const SheetHandle = () => <View style={styles.bar} />

const styles = responsiveStyles(() =>
  StyleSheet.create({
    bar: {
      width: W(72),
      height: W(8),
      marginVertical: W(16),
      borderRadius: W(4),
      alignSelf: 'center',
      backgroundColor: 'rgba(255, 255, 255, 0.24)',
    },
  }),
)

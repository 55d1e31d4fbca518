import { StyleSheet, View } from 'react-native'
import { observer } from '../look/observer'
import { Palette } from '../look/Palette'
import type { DisplayId } from '../services/account/DisplayId'
import { Text } from './basic/Text'

/** The user's public id in tiny letters above every screen: traces a leaked screenshot to its source. */
export const DisplayIdWatermark = observer(({ id }: { id: DisplayId }) => (
  <View
    style={styles.corner}
    pointerEvents="none"
    accessible={false}
    aria-hidden
    importantForAccessibility="no-hide-descendants"
  >
    {id.text !== '' && <Text style={styles.id}>{id.text}</Text>}
  </View>
))

const styles = StyleSheet.create({
  corner: { position: 'absolute', left: 0, top: 0, width: 0, height: 0, overflow: 'visible' },
  id: {
    position: 'absolute',
    // Clear of the screen's rounded corner.
    left: 48,
    top: 2,
    width: 200,
    fontSize: 4,
    lineHeight: 5,
    includeFontPadding: false,
    color: Palette.text,
    opacity: 0.2,
    textShadowColor: Palette.dark,
    textShadowOffset: { width: 0, height: 0 },
    textShadowRadius: 1,
  },
})

import { StyleSheet, View } from 'react-native'
import { WWImage } from '../../../components/WWImage'
import { W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import { responsiveStyles } from '../../../look/responsiveStyles'
import { useLayoutScaleWidth } from '../../../look/useLayoutScaleWidth'
import { safeArea } from '../../../native/safeArea'
import { LinearGradient } from '../../../native/views/LinearGradient'
import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'

/** On a light picture, too, the clock and the way back can be read. */
const HAZE = [alpha(Palette.night, 0.6), alpha(Palette.night, 0.45), alpha(Palette.night, 0)]

/** The role's picture behind its page; of a tall one the top is seen. */
export function Portrait({ uri }: { uri: string | undefined }) {
  useLayoutScaleWidth()
  const bar = safeArea.getInsets().top + W(96)
  const picture = ImageUrlUtil.compressImage(uri, { w: 750 })
  return (
    <View pointerEvents="none" style={styles.box}>
      <WWImage
        key={picture}
        fromHeader
        transparentBackground
        source={{ uri: picture }}
        style={styles.picture}
      />
      <LinearGradient colors={HAZE} locations={[0, 0.45, 1]} style={[styles.haze, { height: bar * 2 }]} />
    </View>
  )
}

const styles = responsiveStyles(() =>
  StyleSheet.create({
    box: { position: 'absolute', left: 0, right: 0, top: 0, height: W(1300), overflow: 'hidden' },
    haze: { position: 'absolute', left: 0, right: 0, top: 0 },
    picture: { width: '100%', height: W(1300) },
  }),
)

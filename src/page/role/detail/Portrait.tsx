import { StyleSheet, View } from 'react-native'
import { WWImage } from '../../../components/WWImage'
import { W } from '../../../look/LayoutScale'
import { responsiveStyles } from '../../../look/responsiveStyles'
import { useLayoutScaleWidth } from '../../../look/useLayoutScaleWidth'
import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'

/** The role's picture behind its page; of a tall one the top is seen. */
export function Portrait({ uri }: { uri: string | undefined }) {
  useLayoutScaleWidth()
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
    </View>
  )
}

const styles = responsiveStyles(() =>
  StyleSheet.create({
    box: { position: 'absolute', left: 0, right: 0, top: 0, height: W(1300), overflow: 'hidden' },
    picture: { width: '100%', height: W(1300) },
  }),
)

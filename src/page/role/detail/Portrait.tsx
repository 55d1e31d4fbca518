import { View } from 'react-native'
import { SideFades } from '../../../components/SideFades'
import { TopHaze } from '../../../components/TopHaze'
import { WWImage } from '../../../components/WWImage'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'
import { withoutSignature } from '../../../services/values/signedUrls'
import { wordsBegin } from './wordsBegin'

/** Width of the picture on wide windows, as a part of the room above the words: the whole face is visible. */
const FACE = 0.85

function pictureWidth(width: number, height: number) {
  const room = wordsBegin(height)
  return width <= room * 1.2 ? width : room * FACE
}

interface PortraitProps {
  uri: string | undefined
  /** Background of the page, `#RRGGBB`. */
  color: string
  /** Size of the window, in points. */
  width: number
  height: number
}

/** The role's picture behind its page, anchored at its top. */
export function Portrait({ uri, color, width, height }: PortraitProps) {
  const shown = pictureWidth(width, height)
  const picture = ImageUrlUtil.compressImage(uri, { w: 750 })
  return (
    <View pointerEvents="none" style={styles.box}>
      <WWImage
        key={withoutSignature(picture)}
        fromHeader
        transparentBackground
        source={{ uri: picture }}
        // A higher box would enlarge the picture and cut the face.
        style={[styles.picture, { width: shown, height: Math.min(W(1300), shown * (1300 / 750)) }]}
      >
        {shown < width && <SideFades color={color} />}
      </WWImage>
      <TopHaze />
    </View>
  )
}

const styles = responsiveStyles(() => ({
  box: { position: 'absolute', left: 0, right: 0, top: 0, height: W(1300), overflow: 'hidden' },
  picture: { alignSelf: 'center' },
}))

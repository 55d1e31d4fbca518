import { Image, type ImageStyle, type StyleProp, View } from 'react-native'
import lock from '../../assets/chat/icon_lock.png'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { isIOS } from '../../native/platform'
import type { ChatPhoto } from '../../services/chat/ChatPhotoService'
import { RemoteImage } from '../basic/RemoteImage'
import { PhotoPrice } from './PhotoPrice'

/** Blurred preview of a locked photo, with its price. */
export const LockedPhoto = ({ photo, style }: { photo: ChatPhoto; style?: StyleProp<ImageStyle> }) => (
  <>
    {photo.blurUrl !== '' && (
      <RemoteImage
        source={{ uri: photo.blurUrl }}
        blurRadius={isIOS ? 2 : 1}
        style={[styles.picture, style]}
      />
    )}
    <View style={styles.words}>
      <View style={styles.disc}>
        <Image source={lock} style={styles.lock} />
      </View>
      <PhotoPrice photo={photo} />
    </View>
  </>
)

const styles = responsiveStyles(() => ({
  picture: { position: 'absolute', width: '100%', height: '100%' },
  words: { alignItems: 'center', rowGap: W(20) },
  disc: {
    width: W(88),
    height: W(88),
    borderRadius: W(44),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: alpha(Palette.night, 0.5),
  },
  lock: { width: W(44), height: W(44) },
}))

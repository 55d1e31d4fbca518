import { ActivityIndicator, Image, StyleSheet, View } from 'react-native'
import cross from '../../../assets/common/icon_close.png'
import { Text } from '../../../components/basic/Text'
import { TouchableOpacity } from '../../../components/basic/TouchableOpacity'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import { fileAddress } from '../../../native/files/fileAddress'
import type { PickedPhoto } from '../turn/PhotoTurn'
import { LocalPhotoImage } from './album/LocalPhotoImage'
import { getPhotoAttachmentHeight } from './ChatInputBarStyles'

interface PhotoAttachmentProps {
  photo: PickedPhoto
  loading: boolean
  failed: boolean
  onRetry(): void
  onRemove(): void
}

/** The photo that goes with the next message. */
export function PhotoAttachment({ photo, loading, failed, onRetry, onRemove }: PhotoAttachmentProps) {
  return (
    <View style={styles.row} testID="photo-attachment">
      <View style={styles.frame}>
        <View style={styles.picture}>
          {photo.path ? (
            <Image
              accessibilityIgnoresInvertColors
              source={{ uri: fileAddress(photo.path) }}
              resizeMode="cover"
              style={StyleSheet.absoluteFill}
            />
          ) : (
            <LocalPhotoImage photo={photo} />
          )}
          {loading && (
            <View style={styles.veil}>
              <ActivityIndicator size={W(32)} color={Palette.text} />
            </View>
          )}
          {failed && !loading && (
            <TouchableOpacity
              accessibilityLabel={t('chat.photo_attachment.btn.retry_image')}
              style={styles.veil}
              onPress={onRetry}
            >
              <Text numberOfLines={1} adjustsFontSizeToFit style={styles.retry}>
                {t('chat.text.retry')}
              </Text>
            </TouchableOpacity>
          )}
        </View>
        <TouchableOpacity
          accessibilityLabel={t('chat.photo_attachment.btn.delete')}
          hitSlop={8}
          style={styles.remove}
          onPress={onRemove}
        >
          <Image source={cross} style={styles.cross} />
        </TouchableOpacity>
      </View>
      <Text numberOfLines={2} style={styles.hint}>
        {t('chat.photo_attachment.hint.reference_image')}
      </Text>
    </View>
  )
}

const REMOVE = '#4A4A6A'

const styles = responsiveStyles(() => ({
  row: {
    height: getPhotoAttachmentHeight(),
    paddingTop: W(24),
    paddingHorizontal: W(16),
    flexDirection: 'row',
    alignItems: 'center',
    columnGap: W(20),
  },
  frame: { width: W(84), height: W(84) },
  picture: {
    position: 'absolute',
    left: 0,
    bottom: 0,
    width: W(80),
    height: W(80),
    borderRadius: W(12),
    overflow: 'hidden',
  },
  veil: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: alpha(Palette.dark, 0.4),
  },
  retry: { fontSize: W(24), lineHeight: W(34), color: Palette.text },
  remove: {
    position: 'absolute',
    top: 0,
    right: 0,
    width: W(24),
    height: W(24),
    borderRadius: W(12),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: REMOVE,
  },
  cross: { width: W(16), height: W(16), tintColor: Palette.text },
  hint: { flex: 1, fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
}))

import { useState } from 'react'
import { type ImageSourcePropType, StyleSheet, View } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { BaseModal } from '../../navigation/BaseModal'
import { DelayedSpinner } from '../DelayedSpinner'
import { WWImage } from '../WWImage'
import { useDialog } from './useDialog'

interface PictureNoticeProps {
  imageSource: ImageSourcePropType
  /** The picture is scaled to fit into this box, in points. */
  imageWidth?: number | null
  imageHeight?: number | null
  /** Fires after the dialog was closed by a tap on the picture or the back key. */
  onClose?: () => void
}

/** Shows a picture above the whole screen until it is tapped. */
export const ImageAlertModal = ({
  visible = false,
  ...notice
}: PictureNoticeProps & { visible?: boolean }) => (visible ? <PictureNotice {...notice} /> : null)

function PictureNotice({ imageSource, imageWidth, imageHeight, onClose }: PictureNoticeProps) {
  const { modal, hideThen } = useDialog()
  const [isLoading, setLoading] = useState(true)
  const close = hideThen(onClose)
  return (
    <BaseModal ref={modal} backdropColor={Palette.backdrop} onBackPress={close}>
      <View role="dialog" testID="ImageAlertModal" style={styles.screen}>
        {isLoading && <DelayedSpinner color={Palette.text} />}
        <WWImage
          transparentBackground
          accessibilityLabel={t('common.btn.ok')}
          source={imageSource}
          resizeMode="contain"
          // In landscape the screen is lower than most pictures.
          style={{ width: imageWidth ?? W(660), height: imageHeight ?? W(1100), maxHeight: '100%' }}
          onPress={close}
          onLoad={() => setLoading(false)}
          // An empty dark screen would look as if the app hung.
          onError={close}
        />
      </View>
    </BaseModal>
  )
}

const styles = StyleSheet.create({ screen: { flex: 1, alignItems: 'center', justifyContent: 'center' } })

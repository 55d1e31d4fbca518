import { type ImageSourcePropType, StyleSheet, View } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { useLayoutScaleWidth } from '../../look/useLayoutScaleWidth'
import { BaseModal } from '../../navigation/BaseModal'
import { WWImage } from '../WWImage'
import { useDialog } from './useDialog'

interface ImageAlertModalProps {
  visible?: boolean
  imageSource: ImageSourcePropType
  /** The box that the picture is fitted into, in points. */
  imageWidth?: number | null
  imageHeight?: number | null
  /** It has gone, after a tap on the picture or the back key. */
  onClose?: () => void
}

/** Shows one picture over the whole screen until it is tapped. */
export function ImageAlertModal({
  visible = false,
  imageSource,
  imageWidth,
  imageHeight,
  onClose,
}: ImageAlertModalProps) {
  useLayoutScaleWidth()
  const { modal, hideThen } = useDialog()
  if (!visible) return null
  const close = hideThen(onClose)
  return (
    <BaseModal ref={modal} backdropColor={Palette.backdrop} onBackPress={close}>
      <View role="dialog" aria-modal testID="ImageAlertModal" style={styles.screen}>
        <WWImage
          transparentBackground
          accessibilityLabel={t('common.btn.ok')}
          source={imageSource}
          resizeMode="contain"
          // A lying screen is lower than most pictures.
          style={{ width: imageWidth ?? W(660), height: imageHeight ?? W(1100), maxHeight: '100%' }}
          onPress={close}
        />
      </View>
    </BaseModal>
  )
}

const styles = StyleSheet.create({ screen: { flex: 1, alignItems: 'center', justifyContent: 'center' } })

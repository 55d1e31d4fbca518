import { useEffect, useRef, useState } from 'react'
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native'
import closeIcon from '../../../assets/common/modal_close.png'
import { Announcement } from '../../../components/Announcement'
import { RemoteImage } from '../../../components/basic/RemoteImage'
import { Text } from '../../../components/basic/Text'
import { TouchableOpacity } from '../../../components/basic/TouchableOpacity'
import { Backdrop } from '../../../components/buttons/Backdrop'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { MediaSharing } from '../../../components/media/MediaSharing'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import { BaseModal, type BaseModalHandle } from '../../../navigation/BaseModal'
import type { ChatVM } from '../ChatVM'

/** The code of the fans' group. A phone can't scan its own screen, so a long press saves the picture. */
export const FanGroupModal = observer(function FanGroupModal({ chat }: { chat: ChatVM }) {
  const modal = useRef<BaseModalHandle>(null)
  const [sharing] = useState(() => new MediaSharing())
  useEffect(() => sharing.end, [sharing])
  const { width, height } = useWindowDimensions()
  const { showFanGroupModal, fanGroupNotification } = chat.fanGroupGuideVM
  const uri = fanGroupNotification.imageUrl
  if (!showFanGroupModal || !uri) return null
  const close = () => modal.current?.hide(chat.fanGroupGuideVM.close)
  return (
    <BaseModal ref={modal} backdropColor={Palette.backdrop} onBackPress={close}>
      <Announcement announceOnMount text={t('fanGroupModal.text.group_qr_code')} />
      <View role="dialog" testID="fan-group" style={styles.column}>
        <Backdrop accessibilityLabel={t('fanGroupModal.text.close_group_invitation')} onPress={close} />
        <TouchableOpacity
          activeOpacity={1}
          style={styles.picture}
          onLongPress={() =>
            background(sharing.share('save', { supportType: 'image', uri }), 'save the code')
          }
        >
          <RemoteImage
            source={{ uri }}
            accessibilityLabel={t('fanGroupModal.text.group_qr_code')}
            resizeMode="contain"
            style={StyleSheet.absoluteFill}
          />
        </TouchableOpacity>
        <DebounceButton
          accessibilityLabel={t('fanGroupModal.text.close_group_invitation')}
          style={styles.close}
          onPress={close}
        >
          <Image source={closeIcon} style={styles.cross} />
        </DebounceButton>
        {/* Landscape screens have no room for the hint. */}
        {height > width && <Text style={styles.hint}>{FitStr('长按图片可保存')}</Text>}
      </View>
    </BaseModal>
  )
})

const styles = responsiveStyles(() => ({
  column: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingVertical: W(32) },
  picture: { width: W(620), height: W(846), maxWidth: '90%', maxHeight: '75%' },
  close: { marginTop: W(24), width: W(72), height: W(72), alignItems: 'center', justifyContent: 'center' },
  cross: { width: W(54), height: W(54) },
  hint: {
    marginTop: W(12),
    paddingHorizontal: W(24),
    paddingVertical: W(8),
    borderRadius: W(25),
    overflow: 'hidden',
    fontSize: W(24),
    lineHeight: W(34),
    color: Palette.text,
    // Opaque, because the role's words may be behind it.
    backgroundColor: Palette.card,
  },
}))

import { observer } from 'mobx-react-lite'
import { useRef } from 'react'
import { Image, StyleSheet, View } from 'react-native'
import closeIcon from '../../../assets/common/modal_close.png'
import { TouchableOpacity } from '../../../components/basic/TouchableOpacity'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { t } from '../../../i18n/KeyedI18n'
import { W } from '../../../look/LayoutScale'
import { responsiveStyles } from '../../../look/responsiveStyles'
import { BaseModal, type BaseModalHandle } from '../../../navigation/BaseModal'
import type { ChatVM } from '../ChatVM'

/** The code of the fans' group. */
export const FanGroupModal = observer(function FanGroupModal({ chat }: { chat: ChatVM }) {
  const modal = useRef<BaseModalHandle>(null)
  const { showFanGroupModal, fanGroupNotification } = chat.model
  if (!showFanGroupModal || !fanGroupNotification.imageUrl) return null
  const close = () => modal.current?.hide(chat.fanGroupGuideVM.close)
  return (
    <BaseModal ref={modal} backdropColor="#00000099" onBackPress={close}>
      <View role="dialog" aria-modal testID="fan-group" style={styles.column}>
        <TouchableOpacity
          accessibilityLabel={t('fanGroupModal.text.close_group_invitation')}
          activeOpacity={1}
          style={StyleSheet.absoluteFill}
          onPress={close}
        />
        <Image
          source={{ uri: fanGroupNotification.imageUrl }}
          accessibilityLabel={t('fanGroupModal.text.group_qr_code')}
          resizeMode="contain"
          style={styles.picture}
        />
        <DebounceButton
          accessibilityLabel={t('fanGroupModal.text.close_group_invitation')}
          style={styles.close}
          onPress={close}
        >
          <Image source={closeIcon} style={styles.cross} />
        </DebounceButton>
      </View>
    </BaseModal>
  )
})

const styles = responsiveStyles(() =>
  StyleSheet.create({
    column: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingVertical: W(32) },
    picture: { width: W(620), height: W(846), maxWidth: '90%', maxHeight: '75%' },
    close: { marginTop: W(24), width: W(72), height: W(72), alignItems: 'center', justifyContent: 'center' },
    cross: { width: W(54), height: W(54) },
  }),
)

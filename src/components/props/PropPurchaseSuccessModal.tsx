import { Image } from 'react-native'
import checked from '../../assets/common/icon_checked_green.png'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Announcement } from '../Announcement'
import { Text } from '../basic/Text'
import { DialogButton, DialogButtons, DialogMessage } from '../dialogs/DialogParts'
import { ModalCard } from '../dialogs/ModalCard'
import { useDialog } from '../dialogs/useDialog'

interface PropPurchaseSuccessModalProps {
  visible?: boolean
  /** Fires after the sheet has closed. */
  onClose?: () => void
}

export const PropPurchaseSuccessModal = ({ visible = false, onClose }: PropPurchaseSuccessModalProps) =>
  visible ? <Card onClose={onClose} /> : null

function Card({ onClose }: Pick<PropPurchaseSuccessModalProps, 'onClose'>) {
  const { modal, hideThen } = useDialog()
  const leave = hideThen(onClose)
  return (
    <ModalCard
      ref={modal}
      testID="PropPurchaseSuccess"
      backdropColor={Palette.backdrop}
      title={t('common.title.reminder')}
      onBackPress={leave}
      onPressOutside={leave}
    >
      <Announcement announceOnMount text={t('propStore.text.purchase_successful')} />
      <Image source={checked} style={styles.mark} />
      <Text style={styles.message}>{t('propStore.text.purchase_successful')}</Text>
      <DialogMessage text={t('propStore.text.have_fun_chatting_with_the')} style={styles.wish} />
      <DialogButtons>
        <DialogButton title={t('common.btn.ok_2')} onPress={leave} />
      </DialogButtons>
    </ModalCard>
  )
}

const styles = responsiveStyles(() => ({
  mark: { width: W(120), height: W(120), marginTop: W(32) },
  message: {
    marginTop: W(24),
    fontSize: W(32),
    lineHeight: W(46),
    fontWeight: '600',
    textAlign: 'center',
    color: Palette.dialogTitle,
  },
  wish: { marginTop: W(8) },
}))

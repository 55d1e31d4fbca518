import { useEffect } from 'react'
import { Keyboard } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Text } from '../basic/Text'
import { DialogBox, DialogButton, DialogButtons, DialogClose } from '../dialogs/DialogParts'
import { ModalCard } from '../dialogs/ModalCard'
import { useDialog } from '../dialogs/useDialog'
import { PolicyLinks } from './PolicyLinks'

interface AgreementProps {
  keyboardHeight?: number
  /** Closes the keyboard: in landscape there is no room for it and the dialog. */
  isLandscape?: boolean
  onClose?: () => void
  /** Fires after the dialog has closed. */
  onAgree?: () => void
}

/** Asks for the agreement when the user continues without having ticked it. */
export const PrivacyAgreementModal = ({
  visible = false,
  ...dialog
}: AgreementProps & { visible?: boolean }) => visible && <Agreement {...dialog} />

function Agreement({ keyboardHeight, isLandscape = false, onClose, onAgree }: AgreementProps) {
  const { modal, hideThen } = useDialog()
  useEffect(() => {
    if (isLandscape) Keyboard.dismiss()
  }, [isLandscape])
  return (
    <ModalCard
      ref={modal}
      testID="PrivacyAgreementModal"
      title={t('loginModal.title.user_agreement_and_privacy_policy')}
      width={692}
      backdropColor={Palette.backdrop}
      keyboardHeight={keyboardHeight}
      onBackPress={hideThen(onClose)}
    >
      <DialogBox>
        <Text style={styles.text}>
          {t('loginModal.text.in_order_to_protect_your')}
          {'\n'}
          <PolicyLinks style={styles.link} />
        </Text>
      </DialogBox>
      <DialogButtons>
        <DialogButton title={t('loginModal.btn.read_and_agree')} onPress={hideThen(onAgree)} />
      </DialogButtons>
      <DialogClose onPress={hideThen(onClose)} />
    </ModalCard>
  )
}

const styles = responsiveStyles(() => ({
  text: { fontSize: W(28), lineHeight: W(44), textAlign: 'center', color: Palette.dialogText },
  link: { color: Palette.accent },
}))

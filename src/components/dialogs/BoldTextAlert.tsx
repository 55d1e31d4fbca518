import type { Ref } from 'react'
import { ScrollView } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import type { BaseModalHandle } from '../../navigation/BaseModal'
import { DialogBox, DialogButton, DialogButtons, DialogMessage } from './DialogParts'
import { ModalCard } from './ModalCard'
import { anyPhrase } from './markedText'
import { useDialog } from './useDialog'

interface BoldTextAlertProps {
  ref?: Ref<BaseModalHandle>
  title?: string
  message?: string
  /** Phrases of the message that are set in bold. */
  boldTexts?: readonly string[]
  confirmText?: string
  onConfirm?: () => void
  /** Fires for the back key, and for the button unless `onConfirm` is given. */
  onClose?: () => void
}

/** A long explanation with one button and its key phrases in bold. */
export function BoldTextAlert({
  ref,
  title,
  message,
  boldTexts,
  confirmText = t('common.btn.ok'),
  onClose,
  onConfirm = onClose,
}: BoldTextAlertProps) {
  const { modal, hideThen } = useDialog(ref)
  return (
    <ModalCard ref={modal} testID="BoldTextAlert" title={title} width={686} onBackPress={hideThen(onClose)}>
      <DialogBox style={styles.box}>
        <ScrollView nestedScrollEnabled bounces={false} showsVerticalScrollIndicator={false}>
          <DialogMessage
            text={message}
            pattern={anyPhrase(boldTexts)}
            marked={styles.bold}
            style={styles.message}
          />
        </ScrollView>
      </DialogBox>
      <DialogButtons>
        <DialogButton title={confirmText} onPress={hideThen(onConfirm)} />
      </DialogButtons>
    </ModalCard>
  )
}

const styles = responsiveStyles(() => ({
  box: { maxHeight: W(774) },
  message: { textAlign: 'left' },
  bold: { fontWeight: '700' },
}))

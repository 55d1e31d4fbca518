import type { Ref } from 'react'
import { t } from '../../i18n/KeyedI18n'
import type { BaseModalHandle } from '../../navigation/BaseModal'
import { DialogBox, DialogButton, DialogButtons, DialogClose, DialogMessage } from './DialogParts'
import { ModalCard } from './ModalCard'
import { useDialog } from './useDialog'

interface NoticeDialogProps {
  ref?: Ref<BaseModalHandle>
  title?: string
  message?: string
  confirmText?: string
  onConfirm?: () => void
  /** Fires for the back key and the close button. */
  onClose?: () => void
  showCloseBtn?: boolean
}

/** A message with one button, and a close button for dismissing it without that action. */
export function NoticeDialog({
  ref,
  title,
  message,
  confirmText = t('common.btn.ok'),
  onConfirm,
  onClose,
  showCloseBtn = false,
}: NoticeDialogProps) {
  const { modal, hideThen } = useDialog(ref)
  return (
    <ModalCard ref={modal} testID="NoticeDialog" title={title} onBackPress={hideThen(onClose)}>
      <DialogBox>
        <DialogMessage text={message} />
      </DialogBox>
      <DialogButtons>
        <DialogButton title={confirmText} onPress={hideThen(onConfirm)} />
      </DialogButtons>
      {showCloseBtn && <DialogClose onPress={hideThen(onClose)} />}
    </ModalCard>
  )
}

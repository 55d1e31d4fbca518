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
  /** The back key and the cross. */
  onClose?: () => void
  showCloseBtn?: boolean
}

/** Tells something with one button, and a cross for those who don't want what the button does. */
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

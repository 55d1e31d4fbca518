import type { ReactNode, Ref } from 'react'
import { t } from '../../i18n/KeyedI18n'
import type { BaseModalHandle } from '../../navigation/BaseModal'
import { DialogBox, DialogButton, DialogButtons, DialogClose, DialogMessage } from './DialogParts'
import { ModalCard } from './ModalCard'
import { useDialog } from './useDialog'

interface AlertDialogProps {
  ref?: Ref<BaseModalHandle>
  title?: string
  message?: string
  /** Highlights the matches in the message; has no effect without `messageHighlightColor`. */
  messageRegex?: RegExp | string
  messageHighlightColor?: string
  confirmText?: string
  cancelText?: string
  onConfirm: () => void
  /** Fires for the back key, and for the cancel button; with `onCancel` for a close button instead. */
  onClose: () => void
  onCancel?: () => void
  /** Shown between message and buttons. */
  actionChildren?: ReactNode
  keyboardHeight?: number
}

/** A question with two buttons. Callbacks run after the dialog has closed. */
export function AlertDialog({
  ref,
  title,
  message,
  messageRegex,
  messageHighlightColor,
  confirmText = t('common.btn.ok'),
  cancelText = t('common.title.cancel'),
  onConfirm,
  onClose,
  onCancel,
  actionChildren,
  keyboardHeight,
}: AlertDialogProps) {
  const { modal, hideThen } = useDialog(ref)
  return (
    <ModalCard
      ref={modal}
      testID="AlertDialog"
      title={title}
      keyboardHeight={keyboardHeight}
      onBackPress={hideThen(onClose)}
    >
      <DialogBox>
        <DialogMessage
          text={message}
          pattern={messageHighlightColor && messageRegex}
          marked={{ color: messageHighlightColor }}
        />
      </DialogBox>
      {actionChildren}
      <DialogButtons>
        <DialogButton kind="cancel" title={cancelText} onPress={hideThen(onCancel ?? onClose)} />
        <DialogButton title={confirmText} onPress={hideThen(onConfirm)} />
      </DialogButtons>
      {onCancel && <DialogClose onPress={hideThen(onClose)} />}
    </ModalCard>
  )
}

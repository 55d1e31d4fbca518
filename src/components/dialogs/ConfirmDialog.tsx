import type { Ref } from 'react'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import type { BaseModalHandle } from '../../navigation/BaseModal'
import { DialogBox, DialogButton, DialogButtons, DialogMessage } from './DialogParts'
import { ModalCard } from './ModalCard'
import { useDialog } from './useDialog'

interface ConfirmDialogProps {
  ref?: Ref<BaseModalHandle>
  title?: string
  message?: string
  /** A source text; it is translated here. */
  confirmText?: string
  /** The owner is at work on what was confirmed. */
  loading?: boolean
  /** Runs at once: the dialog stays until its owner takes it away. */
  onConfirm: () => void
  onClose: () => void
}

/** Asks for a decision and stays while it is carried out. */
export function ConfirmDialog({
  ref,
  title,
  message,
  confirmText = '确定',
  loading = false,
  onConfirm,
  onClose,
}: ConfirmDialogProps) {
  const { modal, hideThen } = useDialog(ref)
  const cancel = hideThen(onClose)
  return (
    <ModalCard ref={modal} testID="ConfirmDialog" title={title} onBackPress={cancel}>
      <DialogBox style={{ backgroundColor: GROUND }}>
        <DialogMessage text={message} />
      </DialogBox>
      <DialogButtons>
        <DialogButton kind="cancel" title={t('common.title.cancel')} onPress={cancel} />
        <DialogButton title={FitStr(confirmText)} isBusy={loading} onPress={onConfirm} />
      </DialogButtons>
    </ModalCard>
  )
}

const GROUND = '#F8F7FF'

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
  /** Shows that the confirmed action is in progress. */
  loading?: boolean
  /** Fires without closing the dialog: the owner removes it when the action is done. */
  onConfirm: () => void
  onClose: () => void
}

/** A question that stays open while the confirmed action runs. */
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

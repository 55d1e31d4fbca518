import type { ReactNode, Ref } from 'react'
import { Image, type ImageSourcePropType, ScrollView, type TextStyle } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import type { BaseModalHandle } from '../../navigation/BaseModal'
import { DialogBox, DialogButton, DialogButtons, DialogMessage } from './DialogParts'
import { ModalCard } from './ModalCard'
import { useDialog } from './useDialog'

interface NoticeAlertProps {
  ref?: Ref<BaseModalHandle>
  title?: string
  message?: string
  /** Shown above the message. */
  icon?: ImageSourcePropType
  /** Highlights the matches in the message; has no effect without `messageHighlightColor`. */
  messageRegex?: RegExp | string
  messageHighlightColor?: string
  /** In points; a longer message scrolls. */
  messageMaxHeight?: number
  messageAlign?: Exclude<TextStyle['textAlign'], 'auto'>
  confirmText?: string
  confirmLight?: boolean
  onConfirm?: () => void
  /** Fires for the back key, and for the button unless `onConfirm` is given. */
  onClose?: () => void
  /** Shown between message and button. */
  actionChildren?: ReactNode
}

/** A message with one button; a long one scrolls. */
export function NoticeAlert({
  ref,
  title,
  message,
  icon,
  messageRegex,
  messageHighlightColor,
  messageMaxHeight = W(573),
  messageAlign = 'center',
  confirmText = t('common.btn.ok'),
  confirmLight = false,
  onClose,
  onConfirm = onClose,
  actionChildren,
}: NoticeAlertProps) {
  const { modal, hideThen } = useDialog(ref)
  return (
    <ModalCard ref={modal} testID="NoticeAlert" title={title} onBackPress={hideThen(onClose)}>
      <DialogBox>
        <ScrollView nestedScrollEnabled bounces={false} style={{ maxHeight: messageMaxHeight }}>
          {icon !== undefined && <Image source={icon} resizeMode="contain" style={styles.icon} />}
          <DialogMessage
            text={message}
            pattern={messageHighlightColor && messageRegex}
            marked={{ color: messageHighlightColor }}
            style={{ textAlign: messageAlign }}
          />
        </ScrollView>
      </DialogBox>
      {actionChildren}
      <DialogButtons>
        <DialogButton
          kind={confirmLight ? 'light' : 'confirm'}
          title={confirmText}
          onPress={hideThen(onConfirm)}
        />
      </DialogButtons>
    </ModalCard>
  )
}

const styles = responsiveStyles(() => ({
  icon: { width: W(120), height: W(120), marginBottom: W(20), alignSelf: 'center' },
}))

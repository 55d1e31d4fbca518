import type { ReactNode, Ref } from 'react'
import { Image, type ImageSourcePropType, ScrollView, StyleSheet, type TextStyle } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { W } from '../../look/LayoutScale'
import { responsiveStyles } from '../../look/responsiveStyles'
import type { BaseModalHandle } from '../../navigation/BaseModal'
import { DialogBox, DialogButton, DialogButtons, DialogMessage } from './DialogParts'
import { ModalCard } from './ModalCard'
import { useDialog } from './useDialog'

interface NoticeAlertProps {
  ref?: Ref<BaseModalHandle>
  title?: string
  message?: string
  /** Stands above the message. */
  icon?: ImageSourcePropType
  /** What it finds in the message takes the highlight colour; both are needed. */
  messageRegex?: RegExp | string
  messageHighlightColor?: string
  /** In points; what is longer scrolls. */
  messageMaxHeight?: number
  messageAlign?: Exclude<TextStyle['textAlign'], 'auto'>
  confirmText?: string
  confirmLight?: boolean
  onConfirm?: () => void
  /** The back key, and the button unless that has a callback of its own. */
  onClose?: () => void
  /** Stands between message and button. */
  actionChildren?: ReactNode
}

/** Tells something with one button; a long message scrolls. */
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

const styles = responsiveStyles(() =>
  StyleSheet.create({
    icon: { width: W(120), height: W(120), marginBottom: W(20), alignSelf: 'center' },
  }),
)

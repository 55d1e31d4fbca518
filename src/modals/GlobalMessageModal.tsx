import { type ReactNode, useEffect, useEffectEvent } from 'react'
import {
  type GestureResponderEvent,
  Image,
  type ImageSourcePropType,
  ScrollView,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native'
import {
  DialogBox,
  DialogButton,
  DialogButtons,
  DialogClose,
  DialogMessage,
} from '../components/dialogs/DialogParts'
import { ModalCard } from '../components/dialogs/ModalCard'
import { appEvents } from '../core/AppEvents'
import { responsiveStyles, SCREEN_HEIGHT, W } from '../look/LayoutScale'
import { Palette } from '../look/Palette'
import { isAndroid } from '../native/platform'
import { modalPush } from './modalPush'
import { useNavigationModal } from './useNavigationModal'

interface ModalButton {
  title: string
  onPress?: (event: GestureResponderEvent) => void
  /** Outlined, for the less important choice. */
  outlet?: boolean
}

interface GlobalMessageModalProps {
  alertIcon?: ImageSourcePropType
  title?: string
  subTitle?: string
  message?: string
  /** Replaces `message`. */
  children?: ReactNode
  isContentCenter?: boolean
  /** The first of two buttons is outlined. */
  buttons?: readonly ModalButton[]
  /** If true, a button closes the modal before its callback runs; if false, the callback has to close it. */
  allowActionDismiss?: boolean
  /** A tap outside the card closes the modal. */
  outsideCancel?: boolean
  showCloseIcon?: boolean
  containerStyle?: StyleProp<ViewStyle>
  contentStyle?: StyleProp<ViewStyle>
  messageStyle?: StyleProp<TextStyle>
  /** Set by the navigator. */
  componentId?: string
}

/** A dialog with any content over the current screen. */
export function GlobalMessageModal({
  alertIcon,
  title,
  subTitle,
  message,
  children,
  isContentCenter = true,
  buttons = [],
  allowActionDismiss = true,
  outsideCancel = false,
  showCloseIcon = false,
  containerStyle,
  contentStyle,
  messageStyle,
  componentId,
}: GlobalMessageModalProps) {
  const { modal, close } = useNavigationModal(componentId)
  const leave = () => close()
  const dismiss = useEffectEvent(leave)
  useEffect(() => appEvents.on('NOTIFYCATION_DISMISS_MODAL', dismiss), [])
  const count = buttons.length
  const width = count > 1 ? (`${100 / count - 2.5 * (count - 1)}%` as const) : '100%'
  return (
    <ModalCard
      ref={modal}
      testID="GlobalMessageModal"
      title={title}
      subTitle={subTitle}
      icon={alertIcon !== undefined && <Image source={alertIcon} resizeMode="contain" style={styles.icon} />}
      width={692}
      backdropColor={Palette.backdrop}
      style={[styles.card, containerStyle]}
      onPressOutside={outsideCancel ? leave : undefined}
      onBackPress={outsideCancel || showCloseIcon ? leave : undefined}
    >
      {(children || message) && (
        <DialogBox style={[styles.box, contentStyle]}>
          <ScrollView
            nestedScrollEnabled
            bounces={false}
            keyboardShouldPersistTaps="handled"
            contentContainerStyle={isContentCenter && styles.centred}
          >
            {children || (
              <DialogMessage text={message} style={[!isContentCenter && styles.start, messageStyle]} />
            )}
          </ScrollView>
        </DialogBox>
      )}
      {count > 0 && (
        <DialogButtons style={styles.buttons}>
          {buttons.map((button, index) => (
            <DialogButton
              key={index}
              kind={button.outlet || (count === 2 && index === 0) ? 'light' : 'confirm'}
              title={button.title}
              style={{ flex: 0, flexBasis: 'auto', width }}
              onPress={event => {
                const after = () => button.onPress?.(event)
                if (allowActionDismiss) close(after)
                else after()
              }}
            />
          ))}
        </DialogButtons>
      )}
      {showCloseIcon && <DialogClose onPress={leave} />}
    </ModalCard>
  )
}

GlobalMessageModal.options = isAndroid ? { statusBar: { visible: false } } : {}
GlobalMessageModal.push = modalPush<GlobalMessageModalProps>('GlobalMessageModal')
/** Closes all open instances without running their callbacks. */
GlobalMessageModal.dismiss = () => appEvents.emit('NOTIFYCATION_DISMISS_MODAL')

const styles = responsiveStyles(() => ({
  card: { maxHeight: SCREEN_HEIGHT * 0.8 },
  icon: { width: W(60), height: W(60), marginBottom: W(20) },
  /** Long content scrolls here, while title and buttons stay in place. */
  box: { flexShrink: 1 },
  centred: { alignItems: 'center' },
  start: { textAlign: 'auto' },
  buttons: { justifyContent: 'space-around', gap: 0 },
}))

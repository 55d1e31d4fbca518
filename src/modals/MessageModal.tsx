import type { StyleProp, ViewStyle } from 'react-native'
import {
  DialogBox,
  DialogButton,
  DialogButtons,
  DialogClose,
  DialogMessage,
} from '../components/dialogs/DialogParts'
import { ModalCard } from '../components/dialogs/ModalCard'
import { responsiveStyles, W } from '../look/LayoutScale'
import { Palette } from '../look/Palette'
import { modalPush } from './modalPush'
import { useNavigationModal } from './useNavigationModal'

interface MessageModalProps {
  title?: string
  subTitle?: string
  message?: string
  isContentCenter?: boolean
  /** One or two; the first of two is outlined. */
  buttonTitles: readonly string[]
  /** Callbacks in the order of `buttonTitles`. */
  onButtonClicks: readonly ((() => void) | undefined)[]
  /** If true, a button closes the modal before its callback runs; if false, the modal stays open. */
  allowActionDismiss?: boolean
  showCloseBtn?: boolean
  onClose?: () => void
  containerStyle?: StyleProp<ViewStyle>
  messageStyle?: StyleProp<ViewStyle>
  btnWrapStyle?: StyleProp<ViewStyle>
  button1Style?: StyleProp<ViewStyle>
  button2Style?: StyleProp<ViewStyle>
  /** Set by the navigator. */
  componentId?: string
}

/** A dialog with a message and one or two buttons over the current screen. */
export function MessageModal({
  title,
  subTitle,
  message,
  isContentCenter = false,
  buttonTitles,
  onButtonClicks,
  allowActionDismiss = true,
  showCloseBtn = true,
  onClose,
  containerStyle,
  messageStyle,
  btnWrapStyle,
  button1Style,
  button2Style,
  componentId,
}: MessageModalProps) {
  const { modal, close } = useNavigationModal(componentId)
  const cross = () => close(onClose)
  return (
    <ModalCard
      ref={modal}
      testID="MessageModal"
      title={title}
      subTitle={subTitle}
      width={610}
      backdropColor={Palette.backdrop}
      style={[styles.card, containerStyle]}
      // Without a close button the back key doesn't close the dialog either: forced updates rely on it.
      onBackPress={showCloseBtn ? cross : undefined}
    >
      <DialogBox style={messageStyle}>
        <DialogMessage text={message} style={isContentCenter ? undefined : styles.left} />
      </DialogBox>
      <DialogButtons style={[styles.buttons, btnWrapStyle]}>
        {buttonTitles.map((buttonTitle, index) => {
          const after = onButtonClicks[index]
          return (
            <DialogButton
              key={index}
              kind={buttonTitles.length > 1 && index === 0 ? 'light' : 'confirm'}
              title={buttonTitle}
              style={index === 0 ? button1Style : button2Style}
              titleStyle={styles.buttonTitle}
              onPress={() => (allowActionDismiss ? close(after) : after?.())}
            />
          )
        })}
      </DialogButtons>
      {showCloseBtn && <DialogClose onPress={cross} />}
    </ModalCard>
  )
}

MessageModal.push = modalPush<MessageModalProps>('MessageModal')

const styles = responsiveStyles(() => ({
  card: { minHeight: W(350), paddingHorizontal: W(50) },
  buttons: { gap: W(16) },
  buttonTitle: { fontSize: W(32) },
  left: { alignSelf: 'stretch', textAlign: 'left' },
}))

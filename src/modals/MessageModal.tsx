import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native'
import {
  DialogBox,
  DialogButton,
  DialogButtons,
  DialogClose,
  DialogMessage,
} from '../components/dialogs/DialogParts'
import { ModalCard } from '../components/dialogs/ModalCard'
import { W } from '../look/LayoutScale'
import { Palette } from '../look/Palette'
import { responsiveStyles } from '../look/responsiveStyles'
import { modalPush } from './modalPush'
import { useNavigationModal } from './useNavigationModal'

interface MessageModalProps {
  title?: string
  subTitle?: string
  message?: string
  isContentCenter?: boolean
  /** One or two; of two the first is the quiet one. */
  buttonTitles: readonly string[]
  /** Each belongs to the button at the same place. */
  onButtonClicks: readonly ((() => void) | undefined)[]
  /** A button closes the modal first; else the modal stays, and the callback decides. */
  allowActionDismiss?: boolean
  showCloseBtn?: boolean
  onClose?: () => void
  containerStyle?: StyleProp<ViewStyle>
  messageStyle?: StyleProp<ViewStyle>
  btnWrapStyle?: StyleProp<ViewStyle>
  button1Style?: StyleProp<ViewStyle>
  button2Style?: StyleProp<ViewStyle>
  /** Given when it is shown. */
  componentId?: string
}

/** Tells something and offers a choice, over whatever is on screen. */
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
      // Who can't close it by its cross can't by the back key either: a forced update stays.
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

const styles = responsiveStyles(() =>
  StyleSheet.create({
    card: { minHeight: W(350), paddingHorizontal: W(50) },
    buttons: { gap: W(16) },
    buttonTitle: { fontSize: W(32) },
    left: { alignSelf: 'stretch', textAlign: 'left' },
  }),
)

import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native'
import { Text } from '../components/basic/Text'
import {
  DialogBox,
  DialogButton,
  DialogButtons,
  DialogClose,
  DialogMessage,
  DialogTitle,
} from '../components/DialogParts'
import { ModalCard } from '../components/ModalCard'
import { markedText } from '../components/markedText'
import { W } from '../look/LayoutScale'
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
      width={610}
      backdropColor="#00000099"
      style={[styles.card, containerStyle]}
      // Who can't close it by its cross can't by the back key either: a forced update stays.
      onBackPress={showCloseBtn ? cross : undefined}
    >
      {title ? <DialogTitle>{title}</DialogTitle> : null}
      {subTitle ? <Text style={styles.subTitle}>{subTitle}</Text> : null}
      <DialogBox style={messageStyle}>
        <DialogMessage parts={markedText(message)} style={isContentCenter ? undefined : styles.left} />
      </DialogBox>
      <DialogButtons style={btnWrapStyle}>
        {buttonTitles.map((buttonTitle, index) => {
          const after = onButtonClicks[index]
          return (
            <DialogButton
              key={index}
              kind={buttonTitles.length > 1 && index === 0 ? 'light' : 'confirm'}
              title={buttonTitle}
              style={index === 0 ? button1Style : button2Style}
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
    subTitle: { marginTop: W(8), fontSize: W(26), lineHeight: W(38), textAlign: 'center', color: '#7A7E9D' },
    left: { alignSelf: 'stretch', textAlign: 'left' },
  }),
)

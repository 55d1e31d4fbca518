import type { ReactNode } from 'react'
import {
  ActivityIndicator,
  type GestureResponderEvent,
  type StyleProp,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { Announcement } from '../Announcement'
import { Text } from '../basic/Text'
import { CloseButton } from '../buttons/CloseButton'
import { DebounceButton } from '../buttons/DebounceButton'
import { markedText } from './markedText'

interface DialogMessageProps {
  text?: string
  /** Matches in the text get the style `marked`. */
  pattern?: RegExp | string
  marked?: StyleProp<TextStyle>
  style?: StyleProp<TextStyle>
}

export const DialogMessage = ({ text, pattern, marked, style }: DialogMessageProps) => (
  <>
    <Announcement announceOnMount text={text} />
    <Text style={[styles.message, style]}>
      {markedText(text, pattern).map((part, index) =>
        part.isMarked ? (
          <Text key={index} style={marked}>
            {part.text}
          </Text>
        ) : (
          part.text
        ),
      )}
    </Text>
  </>
)

/** The tinted box around a dialog's message. */
export const DialogBox = ({ style, children }: { style?: StyleProp<ViewStyle>; children?: ReactNode }) => (
  <View style={[styles.box, style]}>{children}</View>
)

/** One button fills the row, two share it. */
export const DialogButtons = ({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) => (
  <View style={[styles.row, style]}>{children}</View>
)

interface DialogButtonProps {
  title: string
  /** What a press does, if the title doesn't tell: see `TouchableOpacity`. */
  meaning?: string
  onPress: (event: GestureResponderEvent) => void
  kind?: 'confirm' | 'cancel' | 'light'
  /** Shows a spinner beside the title and ignores presses. */
  isBusy?: boolean
  disabled?: boolean
  style?: StyleProp<ViewStyle>
  titleStyle?: StyleProp<TextStyle>
}

export function DialogButton({
  title,
  meaning = title,
  onPress,
  kind = 'confirm',
  isBusy = false,
  disabled = false,
  style,
  titleStyle,
}: DialogButtonProps) {
  return (
    <DebounceButton
      meaning={meaning}
      testID={`dialog-${kind === 'cancel' ? 'cancel' : 'confirm'}`}
      activeOpacity={0.8}
      aria-busy={isBusy}
      disabled={isBusy || disabled}
      style={[styles.button, styles[kind], disabled && styles.disabled, style]}
      onPress={onPress}
    >
      {isBusy && <ActivityIndicator size={W(26)} color={Palette.text} style={styles.spinner} />}
      <Text
        numberOfLines={2}
        style={[styles.buttonTitle, kind !== 'confirm' && styles.quietTitle, titleStyle]}
      >
        {title}
      </Text>
    </DebounceButton>
  )
}

/** The close button in a card's upper right corner. */
export const DialogClose = ({ onPress }: { onPress: () => void }) => (
  <CloseButton
    testID="dialog-close"
    activeOpacity={0.7}
    style={styles.close}
    crossStyle={styles.cross}
    onPress={onPress}
  />
)

/** The round close button on the dimmed screen below a card. */
export const CloseBelow = ({ onPress }: { onPress: () => void }) => (
  <CloseButton
    testID="dialog-close"
    activeOpacity={0.7}
    style={styles.closeBelow}
    crossStyle={styles.crossBelow}
    onPress={onPress}
  />
)

const CANCEL_EDGE = '#DEDEDE'

const styles = responsiveStyles(() => ({
  box: {
    width: '100%',
    marginTop: W(28),
    padding: W(32),
    borderRadius: W(40),
    backgroundColor: Palette.accentPale,
  },
  message: { fontSize: W(26), lineHeight: W(39), textAlign: 'center', color: Palette.dialogText },
  row: { width: '100%', marginTop: W(36), flexDirection: 'row', gap: W(24) },
  button: {
    flex: 1,
    height: W(88),
    paddingHorizontal: W(20),
    borderRadius: W(44),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
  },
  confirm: { backgroundColor: Palette.accent },
  cancel: { borderWidth: 1, borderColor: CANCEL_EDGE },
  light: { borderWidth: 1, borderColor: Palette.paperLine },
  disabled: { opacity: 0.5 },
  buttonTitle: {
    flexShrink: 1,
    fontSize: W(30),
    fontWeight: '500',
    textAlign: 'center',
    color: Palette.text,
  },
  quietTitle: { fontWeight: '400', color: Palette.inkFaint },
  spinner: { marginRight: W(12) },
  close: { position: 'absolute', right: W(30), top: W(30) },
  cross: { width: W(40), height: W(40), tintColor: Palette.inkFaint },
  closeBelow: {
    width: W(80),
    height: W(80),
    marginTop: W(40),
    borderRadius: W(40),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: alpha(Palette.light, 0.16),
  },
  crossBelow: { width: W(40), height: W(40), tintColor: Palette.text },
}))

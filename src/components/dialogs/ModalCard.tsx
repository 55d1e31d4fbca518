import { type ReactNode, type Ref, useId } from 'react'
import { ScrollView, type StyleProp, View, type ViewStyle } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { isAndroid } from '../../native/platform'
import { safeArea } from '../../native/safeArea'
import { BaseModal, type BaseModalHandle } from '../../navigation/BaseModal'
import { Announcement } from '../Announcement'
import { Text } from '../basic/Text'
import { Backdrop } from '../buttons/Backdrop'
import { KeyboardSpacer } from '../keyboard/KeyboardSpacer'
import { useKeyboardHeight } from '../keyboard/useKeyboardHeight'
import { SafeArea } from '../safeArea/SafeArea'

interface ModalCardProps {
  /** `hide` closes the card. */
  ref?: Ref<BaseModalHandle>
  /** Also the card's name for screen readers. */
  title?: string
  subTitle?: string
  /** Shown above the title. */
  icon?: ReactNode
  onBackPress?: () => void
  /** In points; replaces the card's own measurement. The card is centred above the keyboard. */
  keyboardHeight?: number
  /** The card contains a text field: switches off iOS's automatic scrolling, since the card itself moves up. */
  hasField?: boolean
  /** In design units. */
  width?: number
  backdropColor?: string
  /** Fires for a tap beside the card. */
  onPressOutside?: () => void
  style?: StyleProp<ViewStyle>
  testID?: string
  /** Shown on the dimmed screen below the card. */
  footer?: ReactNode
  children?: ReactNode
}

/** A white card in the middle of the dimmed screen: the base of all dialogs. */
export function ModalCard({
  ref,
  title,
  subTitle,
  icon,
  onBackPress,
  keyboardHeight,
  hasField = false,
  width = 628,
  backdropColor = alpha(Palette.dark, 0.5),
  onPressOutside,
  style,
  testID,
  footer,
  children,
}: ModalCardProps) {
  const titleId = useId()
  const ownKeyboardHeight = useKeyboardHeight(keyboardHeight === undefined, { needsHelp: !hasField })
  const { top, bottom } = safeArea.getInsets()
  // The keyboard covers the system's bar, for which the safe area has already left room.
  const aboveBar = Math.max(0, (keyboardHeight ?? ownKeyboardHeight) - bottom)
  return (
    <BaseModal ref={ref} backdropColor={backdropColor} onBackPress={onBackPress}>
      <Announcement announceOnMount text={[title, subTitle].filter(Boolean).join(', ')} />
      <SafeArea style={styles.screen}>
        <ScrollView
          bounces={false}
          contentInsetAdjustmentBehavior="never"
          keyboardShouldPersistTaps="handled"
          // On Android `SafeArea` leaves the status bar to title bars: a tall card would scroll under the camera.
          style={isAndroid && { marginTop: top }}
          contentContainerStyle={styles.centre}
        >
          {onPressOutside && <Backdrop onPress={onPressOutside} />}
          <View
            role="alertdialog"
            aria-labelledby={title ? titleId : undefined}
            testID={testID}
            style={[styles.card, { width: W(width) }, style]}
          >
            {icon}
            {title ? (
              <Text nativeID={titleId} role="heading" style={styles.title}>
                {title}
              </Text>
            ) : null}
            {subTitle ? <Text style={styles.subTitle}>{subTitle}</Text> : null}
            {children}
          </View>
          {footer}
        </ScrollView>
        <KeyboardSpacer height={aboveBar} />
      </SafeArea>
    </BaseModal>
  )
}

const styles = responsiveStyles(() => ({
  screen: { flex: 1 },
  centre: { flexGrow: 1, alignItems: 'center', justifyContent: 'center' },
  card: {
    maxWidth: '100%',
    padding: W(40),
    borderRadius: W(44),
    alignItems: 'center',
    backgroundColor: Palette.paper,
  },
  title: {
    // Room for a close button in the corner.
    paddingHorizontal: W(36),
    fontSize: W(36),
    lineHeight: W(50),
    fontWeight: '600',
    textAlign: 'center',
    color: Palette.dialogTitle,
  },
  subTitle: {
    marginTop: W(8),
    fontSize: W(26),
    lineHeight: W(38),
    textAlign: 'center',
    color: Palette.inkFaint,
  },
}))

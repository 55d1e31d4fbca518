import { useEffect, useRef, useState } from 'react'
import { Keyboard, type StyleProp, View, type ViewStyle } from 'react-native'
import { LatestTask } from '../../core/LatestTask'
import { Scope } from '../../core/Scope'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { observer } from '../../look/observer'
import { alpha, Palette } from '../../look/Palette'
import { isIOS } from '../../native/platform'
import { Text } from '../basic/Text'
import type { TextInput } from '../basic/TextInput'
import { TouchableOpacity } from '../basic/TouchableOpacity'
import { CodeField, Number_Verify_Code } from './CodeField'
import { Countdown } from './Countdown'
import { extraNumber } from './extraNumber'

const Count_Down_Seconds = 60

/** Milliseconds until the page has slid in. */
const FOCUS_AFTER = isIOS ? 200 : 1000

interface VCodeInputProps {
  style?: StyleProp<ViewStyle>
  /** Width available for the cells in points; they shrink to fit. */
  availableWidth?: number
  /** Where the code was sent; not displayed. A change clears the cells. */
  mobile?: string
  numberOfVCode?: number
  /** False removes the focus and ignores input. */
  active?: boolean
  /** When the last code was sent; by default as the input appears. */
  sentAt?: number
  /** Fires when the code is complete. False or a rejection clears the cells. */
  onSubmit?: (code: string) => unknown
  /** Resolves with true if another code was sent. */
  onResendVCode?: () => unknown
  testID?: string
}

/** An input for a verification code: submits it once complete, and offers to resend it after a minute. */
export const VCodeInput = observer(function VCodeInput({
  style,
  availableWidth,
  mobile,
  numberOfVCode = Number_Verify_Code,
  active = true,
  sentAt,
  onSubmit,
  onResendVCode,
  testID = 'verification-code',
}: VCodeInputProps) {
  const [code, setCode] = useState('')
  const [countdown] = useState(() => new Countdown())
  const [checking] = useState(() => new LatestTask())
  const [resending] = useState(() => new LatestTask())
  const field = useRef<TextInput>(null)

  useEffect(() => {
    countdown.start(Count_Down_Seconds, sentAt)
    return countdown.stop
  }, [countdown, sentAt])

  useEffect(() => resending.cancel, [resending])

  // biome-ignore lint/correctness/useExhaustiveDependencies: a code for another address must be cleared
  useEffect(() => {
    setCode('')
    return checking.cancel
  }, [active, mobile, checking])

  useEffect(() => {
    if (!active) return field.current?.blur()
    // On Android nothing slides: this field replaces the last one, with which the keyboard would close for a second.
    if (!isIOS && Keyboard.isVisible()) field.current?.focus()
    const scope = new Scope()
    scope.after(FOCUS_AFTER, () => field.current?.focus())
    return scope.end
  }, [active])

  const change = async (text: string) => {
    if (!active || checking.isRunning) return
    const digits = extraNumber(text).slice(0, numberOfVCode)
    setCode(digits)
    if (digits.length < numberOfVCode || digits === code) return
    await checking
      .run(
        // `onSubmit` reports its failures itself.
        async () => (await onSubmit?.(digits)) !== false,
        isRight => !isRight && setCode(''),
      )
      .catch(() => setCode(''))
  }

  const resend = async () => {
    if (countdown.seconds || resending.isRunning) return
    await resending
      .run(
        async () => onResendVCode?.(),
        isSent => {
          if (!isSent) return
          setCode('')
          countdown.start(Count_Down_Seconds)
        },
      )
      .catch(() => {})
  }

  const { seconds } = countdown
  const gaps = W(8) * (numberOfVCode - 1)
  const width = availableWidth
    ? Math.max(1, Math.min(W(104), (availableWidth - gaps) / numberOfVCode))
    : W(104)
  return (
    <View style={[styles.container, style]}>
      <CodeField
        ref={field}
        blinks
        testID={testID}
        accessibilityLabel={t('globalLoginFlow.code.input_a11y')}
        code={code}
        length={numberOfVCode}
        look={{
          row: styles.row,
          cell: [styles.cell, { width }],
          activeCell: styles.active,
          digit: styles.digit,
          cursor: styles.cursor,
        }}
        onChangeText={change}
      />
      <TouchableOpacity
        testID={`${testID}-resend`}
        disabled={seconds > 0}
        style={[styles.resend, seconds > 0 && styles.waiting]}
        onPress={resend}
      >
        <Text style={styles.label}>
          {t('input.text.resend')}
          {seconds > 0 && `（${seconds}s）`}
        </Text>
      </TouchableOpacity>
    </View>
  )
})

const styles = responsiveStyles(() => ({
  container: { alignItems: 'center' },
  row: { marginTop: W(54), gap: W(8) },
  cell: {
    height: W(104),
    borderRadius: W(24),
    borderWidth: 2,
    borderColor: alpha(Palette.light, 0.16),
    backgroundColor: alpha(Palette.light, 0.08),
  },
  active: { borderColor: Palette.accent },
  digit: { fontSize: W(44), fontWeight: '600', color: Palette.text },
  cursor: { width: 2, height: W(50), backgroundColor: Palette.accent },
  resend: { marginTop: W(28) },
  waiting: { opacity: 0.6 },
  label: { fontSize: W(28), color: Palette.text },
}))

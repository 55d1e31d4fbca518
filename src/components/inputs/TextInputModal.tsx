import { type ReactNode, useEffect, useRef, useState } from 'react'
import { Keyboard, useWindowDimensions, View } from 'react-native'
import { background } from '../../core/background'
import { LatestTask } from '../../core/LatestTask'
import { Scope } from '../../core/Scope'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { isAndroid } from '../../native/platform'
import { safeArea } from '../../native/safeArea'
import { BaseModal } from '../../navigation/BaseModal'
import { toast } from '../../services/Toast'
import { Announcement } from '../Announcement'
import { Text } from '../basic/Text'
import { TextInput } from '../basic/TextInput'
import { DebounceButton } from '../buttons/DebounceButton'
import { KeyboardSpacer } from '../keyboard/KeyboardSpacer'
import { useKeyboardHeight } from '../keyboard/useKeyboardHeight'
import { useTypedLength } from './useTypedLength'

interface EditorProps {
  /** A new value replaces what was typed. */
  value?: string
  /** A source text; it is translated here. */
  placeholder?: string
  /** Longer texts can still be typed, but the counter turns red. 0 for no limit. */
  maxLength?: number
  /** Keeps the editor open while the text is too long. */
  enforceMaxLength?: boolean
  onChangeText?: (text: string) => void
  /**
   * Called before closing; any result but true keeps the editor open. A second press while it is pending closes at
   * once.
   */
  onRequestClose?: () => unknown
  onClose?: () => void
  /** Drawn above the editor. While there is one, the close button and the back key call `onOverlayClose`. */
  overlay?: ReactNode
  onOverlayClose?: () => void
}

/** A full-screen editor for long texts. `onChangeText` fires for every edit: there is no confirmation. */
export function TextInputModal({ visible = true, ...editor }: EditorProps & { visible?: boolean }) {
  const [isThere, setThere] = useState(visible)
  if (visible && !isThere) setThere(true)
  // Mounts a new editor each time, which begins with the owner's text.
  return isThere ? <Editor {...editor} visible={visible} onGone={() => setThere(false)} /> : null
}

/** Milliseconds: Android opens no keyboard for a field whose screen is still sliding in. */
const FOCUS_DELAY = isAndroid ? 300 : 0

function Editor({
  visible,
  onGone,
  value = '',
  placeholder = '',
  maxLength = 0,
  enforceMaxLength = false,
  onChangeText,
  onRequestClose,
  onClose,
  overlay,
  onOverlayClose,
}: EditorProps & { visible: boolean; onGone: () => void }) {
  useWindowDimensions()
  const { top, bottom, left, right } = safeArea.getInsets()
  const keyboardHeight = useKeyboardHeight(visible)
  const input = useRef<TextInput>(null)
  const [text, setText] = useState(value)
  const typed = useTypedLength(text)
  const excess = maxLength > 0 ? typed.length - maxLength : 0
  const isTooLong = excess > 0 && !typed.isOpen

  const warning = isTooLong ? t('textInputModal.text.more_than_num_words', { values: { num: excess } }) : ''

  // biome-ignore lint/correctness/useExhaustiveDependencies: must run only when the owner passes a new text
  useEffect(() => {
    // Usually the owner only returns the typed text. Setting it again would interrupt an input method that is composing
    // a word.
    if (value === text) return
    setText(value)
    typed.forget()
  }, [value])
  useEffect(() => {
    const scope = new Scope()
    scope.after(FOCUS_DELAY, () => input.current?.focus())
    return scope.end
  }, [])

  const [question] = useState(() => new LatestTask())
  useEffect(() => question.cancel, [question])
  const close = async () => {
    if (overlay) return onOverlayClose?.()
    if (enforceMaxLength && excess > 0) return toast(t('textInputModal.toast.the_number_of_words_has'))
    const done = () => {
      Keyboard.dismiss()
      onClose?.()
    }
    // A second press closes without waiting for `onRequestClose`.
    if (question.isRunning) {
      question.cancel()
      return done()
    }
    await question.run(
      async () => !onRequestClose || (await onRequestClose()) === true,
      mayClose => {
        if (mayClose) done()
      },
    )
  }
  const leave = () => background(close(), 'asking whether the text may be left')

  return (
    <BaseModal
      visible={visible}
      backdropColor={alpha(Palette.dark, 0.5)}
      onBackPress={leave}
      onClose={onGone}
    >
      <View style={[styles.screen, { paddingTop: top }]}>
        <View
          role="dialog"
          testID="TextInputModal"
          style={[styles.panel, { paddingLeft: left, paddingRight: right }]}
        >
          <Announcement text={warning} />
          <View style={styles.bar}>
            <Text testID="typed-length" style={[styles.count, isTooLong && styles.tooLong]}>
              {isTooLong
                ? warning
                : typed.length > 0 && t('textInputModal.text.num_words', { values: { num: typed.length } })}
            </Text>
            <DebounceButton activeOpacity={0.7} hitSlop={10} onPress={leave}>
              <Text style={styles.done}>{t('common.text.complete')}</Text>
            </DebounceButton>
          </View>
          <TextInput
            ref={input}
            multiline
            value={text}
            accessibilityLabel={FitStr(placeholder)}
            placeholder={FitStr(placeholder)}
            placeholderTextColor={FAINT}
            textAlignVertical="top"
            style={styles.input}
            onChange={typed.onChange}
            onChangeText={next => {
              setText(next)
              onChangeText?.(next)
            }}
          />
          {/* In the panel: the screen behind it doesn't show where the keyboard is still or already gone. */}
          <KeyboardSpacer height={keyboardHeight || bottom} />
        </View>
        {overlay}
      </View>
    </BaseModal>
  )
}

const FAINT = alpha(Palette.text, 0.3)

const styles = responsiveStyles(() => ({
  screen: { flex: 1 },
  panel: {
    flex: 1,
    borderTopLeftRadius: W(40),
    borderTopRightRadius: W(40),
    backgroundColor: Palette.field,
  },
  bar: {
    height: W(120),
    paddingHorizontal: W(40),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  count: { fontSize: W(26), color: FAINT },
  tooLong: { fontWeight: 'bold', color: Palette.danger },
  done: { fontSize: W(32), fontWeight: '500', color: Palette.text },
  input: {
    flex: 1,
    marginHorizontal: W(40),
    marginBottom: W(24),
    padding: 0,
    fontSize: W(30),
    lineHeight: W(46),
    color: Palette.text,
  },
}))

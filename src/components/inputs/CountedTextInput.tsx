/*
 * Wraps a text input and shows below it how much room is left or by how much the text is too long.
 * The length comes from `useTypedLength`, which gets both the value and the change events; the
 * hint follows from it on each render. Nothing is cut off or refused here, so whoever submits the
 * value has to check the limit.
 */
import type { ComponentProps, Ref } from 'react'
import type { StyleProp, TextStyle } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import type { TextKey } from '../../i18n/texts'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Announcement } from '../Announcement'
import { Text } from '../basic/Text'
import { TextInput } from '../basic/TextInput'
import { useTypedLength } from './useTypedLength'

type InputProps = ComponentProps<typeof TextInput>

interface CountedTextInputProps
  extends Pick<
    InputProps,
    | 'onChangeText'
    | 'placeholder'
    | 'returnKeyType'
    | 'onBlur'
    | 'onSubmitEditing'
    | 'placeholderTextColor'
    | 'accessibilityLabel'
    | 'testID'
  > {
  /**
   * Held by the parent, which has to update it from `onChangeText`.
   */
  value: string
  /** Longer texts can still be typed; the hint below turns into a warning. */
  maxLength?: number
  /** Shows a hint only for texts that are too long. */
  isQuiet?: boolean
  /** The warning; receives the number of excess characters. */
  tooLong?: TextKey
  inputRef?: Ref<TextInput>
  inputStyle?: StyleProp<TextStyle>
  hintStyle?: StyleProp<TextStyle>
}

/** From this many characters left, the hint says how many. */
const NEARLY_FULL = 3

/**
 * With a limit of 15, 11 characters give no hint, 12 say that 3 are left, 15 that the limit is
 * reached, and 17 warn of 2 too many. The order matters: a negative number would also pass the
 * last check.
 */
function hintFor(left: number, tooLong: TextKey) {
  if (left < 0) return t(tooLong, { values: { num: -left } })
  if (left === 0) return t('input.text.the_word_limit_has_been')
  if (left <= NEARLY_FULL) return t('input.text.you_can_also_write_num', { values: { num: left } })
}

/** A single-line input that warns when the text is too long. */
export function CountedTextInput({
  value,
  placeholder = t('input.placeholder.please_enter_a_nickname'),
  maxLength = 15,
  isQuiet = false,
  tooLong = 'input.text.more_than_num_words',
  inputRef,
  inputStyle,
  hintStyle,
  returnKeyType = 'done',
  placeholderTextColor = Palette.inkHint,
  accessibilityLabel = placeholder,
  ...input
}: CountedTextInputProps) {
  const typed = useTypedLength(value)
  // Can fall below zero, because `maxLength` isn't handed to the input.
  const left = maxLength - typed.length
  // `isQuiet` silences only the hints up to the limit. Past it, the warning appears even in a
  // quiet field, but waits while `typed.isOpen`.
  const isHidden = left < 0 ? typed.isOpen : isQuiet
  const hint = isHidden ? undefined : hintFor(left, tooLong)
  // `input` is spread first, so the props set here win over it. `hintStyle` comes last and can
  // override even the warning's colour.
  return (
    <>
      <TextInput
        {...input}
        ref={inputRef}
        value={value}
        accessibilityLabel={accessibilityLabel}
        placeholder={placeholder}
        placeholderTextColor={placeholderTextColor}
        returnKeyType={returnKeyType}
        style={[styles.input, inputStyle]}
        onChange={typed.onChange}
      />
      <Announcement text={hint} />
      {hint && <Text style={[styles.hint, left < 0 && styles.tooLong, hintStyle]}>{hint}</Text>}
    </>
  )
}

const HINT = '#999999'
const TOO_LONG = '#FF3B30'

const styles = responsiveStyles(() => ({
  input: {
    height: W(88),
    paddingVertical: 0,
    paddingHorizontal: W(24),
    borderRadius: W(24),
    fontSize: W(30),
    color: Palette.ink,
    backgroundColor: Palette.paper,
  },
  hint: { marginTop: W(12), fontSize: W(24), lineHeight: W(34), color: HINT },
  tooLong: { color: TOO_LONG },
}))

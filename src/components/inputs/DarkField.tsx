import type { ComponentProps, Ref } from 'react'
import { Image, type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import { Text } from '../basic/Text'
import { TextInput } from '../basic/TextInput'
import { DebounceButton } from '../buttons/DebounceButton'
import { useFocus } from './useFocus'
import { useTypedLength } from './useTypedLength'

interface FieldLabelProps {
  label: string
  isRequired?: boolean
  /** Shown at the right end, such as "12/20". */
  aside?: string
}

/** The label above a field. */
export function FieldLabel({ label, isRequired = false, aside }: FieldLabelProps) {
  return (
    <View style={styles.head}>
      <Text style={styles.label}>{isRequired ? `${label}*` : label}</Text>
      {!!aside && <Text style={[styles.label, styles.aside]}>{aside}</Text>}
    </View>
  )
}

type DarkFieldProps = Omit<ComponentProps<typeof TextInput>, 'style' | 'value' | 'accessibilityLabel'> & {
  label: string
  value: string
  isRequired?: boolean
  /** Uses the label for screen readers only. */
  isLabelHidden?: boolean
  inputRef?: Ref<TextInput>
  /** Least height in lines. */
  lines?: number
  style?: StyleProp<ViewStyle>
  /** Style of the input without its label. */
  inputStyle?: StyleProp<TextStyle>
}

/**
 * A labelled text input on a dark panel. With `maxLength` it shows a counter, and still accepts longer texts: the system
 * would also count letters that an input method is composing, and refuse the rest of a Chinese word.
 */
export function DarkField({
  label,
  value,
  isRequired,
  isLabelHidden = false,
  maxLength,
  multiline = false,
  lines,
  inputRef,
  style,
  inputStyle,
  onFocus,
  onBlur,
  ...input
}: DarkFieldProps) {
  const { isFocused, handlers } = useFocus({ onFocus, onBlur })
  const typed = useTypedLength(value)
  return (
    <View style={style}>
      {!isLabelHidden && (
        <FieldLabel
          label={label}
          isRequired={isRequired}
          aside={maxLength ? `${typed.length}/${maxLength}` : undefined}
        />
      )}
      <TextInput
        placeholderTextColor={Palette.textQuiet}
        {...input}
        ref={inputRef}
        value={value}
        multiline={multiline}
        accessibilityLabel={label}
        style={[
          styles.field,
          multiline && styles.tall,
          !!lines && { minHeight: W(40 * lines + 38) },
          inputStyle,
          isFocused && styles.focused,
        ]}
        onChange={typed.onChange}
        {...handlers}
      />
    </View>
  )
}

interface DarkChoiceProps {
  label: string
  /** The selected option. */
  value?: string
  placeholder?: string
  isRequired?: boolean
  isLabelHidden?: boolean
  /** For fields whose options haven't loaded or depend on another field. */
  isDisabled?: boolean
  style?: StyleProp<ViewStyle>
  onPress: () => void
  testID?: string
}

/** A labelled field that opens a list of options. */
export function DarkChoice({
  label,
  value,
  placeholder = '',
  isRequired,
  isLabelHidden = false,
  isDisabled = false,
  style,
  onPress,
  testID,
}: DarkChoiceProps) {
  return (
    <View style={style}>
      {!isLabelHidden && <FieldLabel label={label} isRequired={isRequired} />}
      <DebounceButton
        testID={testID}
        accessibilityLabel={[label, value || placeholder].filter(Boolean).join(', ')}
        activeOpacity={0.7}
        disabled={isDisabled}
        style={[styles.field, styles.choice, isDisabled && styles.disabled]}
        onPress={() => onPress()}
      >
        <Text numberOfLines={1} style={[styles.chosen, !value && styles.aside]}>
          {value || placeholder}
        </Text>
        <Image source={Res.icon.next} style={styles.arrow} />
      </DebounceButton>
    </View>
  )
}

const styles = responsiveStyles(() => ({
  head: { marginBottom: W(12), flexDirection: 'row', justifyContent: 'space-between' },
  label: { fontSize: W(24), lineHeight: W(34), color: Palette.text },
  aside: { color: Palette.textQuiet },
  field: {
    minHeight: W(80),
    paddingHorizontal: W(24),
    paddingVertical: W(18),
    borderRadius: W(20),
    borderWidth: 1,
    borderColor: Palette.field,
    fontSize: W(28),
    lineHeight: W(40),
    color: Palette.text,
    backgroundColor: Palette.field,
  },
  tall: { minHeight: W(200), textAlignVertical: 'top' },
  focused: { borderColor: Palette.accent },
  disabled: { opacity: 0.5 },
  choice: { flexDirection: 'row', alignItems: 'center' },
  chosen: { flex: 1, fontSize: W(28), lineHeight: W(40), color: Palette.text },
  arrow: { width: W(32), height: W(32), tintColor: Palette.textFaint },
}))

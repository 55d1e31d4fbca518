import type { ReactNode, Ref } from 'react'
import { Image, type TextInputProps, View } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import { Text } from '../basic/Text'
import { TextInput } from '../basic/TextInput'
import { TouchableOpacity } from '../basic/TouchableOpacity'
import { useFocus } from '../inputs/useFocus'

type PillInputProps = TextInputProps & {
  ref?: Ref<TextInput>
  /** Shown before the text. */
  children?: ReactNode
  isClearable?: boolean
}

/** An input with round ends and a highlight while it has the focus. */
export function PillInput({ children, isClearable = false, style, ...input }: PillInputProps) {
  const { isFocused, handlers } = useFocus(input)
  return (
    <View style={[styles.field, isFocused && styles.focused, style]}>
      {children}
      <TextInput
        {...input}
        autoCorrect={false}
        placeholderTextColor={Palette.textFaint}
        style={styles.input}
        {...handlers}
      />
      {isClearable && !!input.value && (
        <TouchableOpacity
          accessibilityLabel={t('common.title.cancel')}
          hitSlop={W(20)}
          onPress={() => input.onChangeText?.('')}
        >
          <Image source={Res.icon.close} style={styles.clear} />
        </TouchableOpacity>
      )}
    </View>
  )
}

/** An input for a phone number, with the country's prefix before it. */
export const MobileInput = ({ countryCode, ...input }: PillInputProps & { countryCode: string }) => (
  <PillInput {...input} keyboardType="number-pad" textContentType="telephoneNumber" autoComplete="tel">
    <Text style={styles.prefix}>{countryCode}</Text>
    <View style={styles.line} />
  </PillInput>
)

const styles = responsiveStyles(() => ({
  field: {
    height: W(104),
    paddingHorizontal: W(40),
    borderRadius: W(52),
    borderWidth: 1,
    borderColor: 'transparent',
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: alpha(Palette.light, 0.08),
  },
  focused: { borderColor: Palette.accentLight },
  prefix: { fontSize: W(32), fontWeight: '600', color: Palette.text },
  line: { width: 1, height: W(32), marginHorizontal: W(24), backgroundColor: alpha(Palette.light, 0.2) },
  input: { flex: 1, height: '100%', padding: 0, fontSize: W(32), color: Palette.text },
  clear: { width: W(28), height: W(28), tintColor: Palette.textQuiet },
}))

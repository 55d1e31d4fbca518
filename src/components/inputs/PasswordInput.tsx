import { useState } from 'react'
import { Image, type StyleProp, type ViewStyle } from 'react-native'
import eye from '../../assets/common/icon_eye.png'
import closedEye from '../../assets/common/icon_eye_closed.png'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { TouchableOpacity } from '../basic/TouchableOpacity'
import { FramedInput } from './FramedInput'

interface PasswordInputProps {
  placeholder?: string
  /** Shown until the user types. */
  defaultValue?: string
  style?: StyleProp<ViewStyle>
  onTextChange?: (text: string) => void
  /** Fires for the keyboard's return key. */
  onSubmit?: (text: string) => void
}

/** A password input with a button that reveals the text. */
export function PasswordInput({
  placeholder,
  defaultValue = '',
  style,
  onTextChange,
  onSubmit,
}: PasswordInputProps) {
  const [typed, setTyped] = useState<string>()
  const [isHidden, setHidden] = useState(true)
  const value = typed ?? defaultValue
  return (
    <FramedInput
      value={value}
      placeholder={placeholder}
      secureTextEntry={isHidden}
      // Otherwise iPhones replace quotes and dashes by typographic ones while the text is shown.
      keyboardType="ascii-capable"
      autoCapitalize="none"
      autoCorrect={false}
      returnKeyType="done"
      style={style}
      onChangeText={text => {
        setTyped(text)
        onTextChange?.(text)
      }}
      onSubmitEditing={() => onSubmit?.(value)}
    >
      <TouchableOpacity
        accessibilityRole="switch"
        aria-checked={!isHidden}
        accessibilityLabel={t('passwordInput.btn.show_password')}
        hitSlop={16}
        onPress={() => setHidden(!isHidden)}
      >
        <Image source={isHidden ? closedEye : eye} style={[styles.eye, !typed && styles.idle]} />
      </TouchableOpacity>
    </FramedInput>
  )
}

const styles = responsiveStyles(() => ({
  eye: { width: W(48), height: W(48), marginLeft: W(16), tintColor: Palette.inkFaint },
  idle: { tintColor: Palette.inkHint },
}))

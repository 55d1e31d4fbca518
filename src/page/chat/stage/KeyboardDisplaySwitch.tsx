import { Image, type StyleProp, View, type ViewStyle } from 'react-native'
import cg from '../../../assets/chat/icon_keyboard_display_cg.png'
import expression from '../../../assets/chat/icon_keyboard_display_expression.png'
import { TouchableOpacity } from '../../../components/basic/TouchableOpacity'
import { t } from '../../../i18n/KeyedI18n'
import { PIXEL, responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'

interface KeyboardDisplaySwitchProps {
  value: 'cg' | 'expression'
  onSelect(value: 'cg' | 'expression'): void
  style?: StyleProp<ViewStyle>
}

/** Switches between the cut-scene and the role's expressions. */
export function KeyboardDisplaySwitch({ value, onSelect, style }: KeyboardDisplaySwitchProps) {
  const isCg = value === 'cg'
  const names = {
    cg: t('chat.keyboard_switch.a11y.show_cg'),
    expression: t('chat.keyboard_switch.a11y.show_emoji'),
  }
  const other = isCg ? 'expression' : 'cg'
  return (
    <TouchableOpacity
      testID="display-switch"
      accessibilityLabel={names[other]}
      accessibilityValue={{ text: names[value] }}
      activeOpacity={0.8}
      style={[styles.reach, style]}
      onPress={() => onSelect(other)}
    >
      <View style={styles.disc}>
        <Image source={isCg ? cg : expression} style={styles.icon} />
      </View>
    </TouchableOpacity>
  )
}

const styles = responsiveStyles(() => ({
  reach: { width: W(88), height: W(88), justifyContent: 'center', alignItems: 'center' },
  disc: {
    width: W(64),
    height: W(56),
    borderRadius: W(28),
    borderWidth: PIXEL,
    borderColor: alpha(Palette.light, 0.3),
    backgroundColor: alpha(Palette.page, 0.55),
    justifyContent: 'center',
    alignItems: 'center',
  },
  icon: { width: W(32), height: W(32) },
}))

import { View } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { TouchableOpacity } from '../basic/TouchableOpacity'

interface AccessibleSwitchProps {
  /** Undefined while it isn't known: the switch then points nowhere. */
  value: boolean | undefined
  disabled?: boolean
  /** Receives the new value; the switch moves once the owner sets `value`. */
  onValueChange: (value: boolean) => void
  accessibilityLabel: string
  testID?: string
}

export function AccessibleSwitch({
  value,
  disabled = false,
  onValueChange,
  accessibilityLabel,
  testID,
}: AccessibleSwitchProps) {
  return (
    <TouchableOpacity
      testID={testID}
      accessibilityRole="switch"
      accessibilityLabel={accessibilityLabel}
      aria-checked={value}
      activeOpacity={1}
      disabled={disabled}
      hitSlop={{ top: W(20), bottom: W(20), left: W(12), right: W(12) }}
      style={[
        styles.track,
        { backgroundColor: TRACKS[disabled ? 'disabled' : 'enabled'][value ? 'on' : 'off'] },
      ]}
      onPress={() => onValueChange(!value)}
    >
      {value !== undefined && (
        <View style={[styles.thumb, value && styles.atEnd, disabled && styles.dimmed]} />
      )}
    </TouchableOpacity>
  )
}

const TRACKS = {
  enabled: { off: '#625F73', on: '#8061F3' },
  disabled: { off: '#424055', on: '#4B416D' },
}

const DIMMED = '#938C9E'

const styles = responsiveStyles(() => ({
  track: { width: W(80), height: W(48), padding: W(6), borderRadius: W(24) },
  thumb: { width: W(36), height: W(36), borderRadius: W(18), backgroundColor: Palette.light },
  atEnd: { alignSelf: 'flex-end' },
  dimmed: { backgroundColor: DIMMED },
}))

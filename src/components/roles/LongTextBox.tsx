import { View } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'

interface LongTextBoxProps {
  label: string
  text: string
  placeholder: string
  maxLength: number
  /** Greatest number of lines shown; unlimited by default. */
  lines?: number
  onPress(): void
  testID?: string
}

/** Shows a long text; a press opens its editor. */
export function LongTextBox({
  label,
  text,
  placeholder,
  maxLength,
  lines,
  onPress,
  testID,
}: LongTextBoxProps) {
  const isTooLong = text.length > maxLength
  return (
    <DebounceButton
      testID={testID}
      accessibilityLabel={`${label}, ${text || placeholder}`}
      activeOpacity={0.7}
      style={styles.box}
      onPress={() => onPress()}
    >
      <Text numberOfLines={lines} style={[styles.text, !text && styles.quiet]}>
        {text || placeholder}
      </Text>
      <View style={styles.foot}>
        <Text style={[styles.count, isTooLong && styles.tooLong]}>
          {text.length}/{maxLength}
        </Text>
      </View>
    </DebounceButton>
  )
}

const styles = responsiveStyles(() => ({
  box: {
    minHeight: W(240),
    marginTop: W(20),
    padding: W(24),
    justifyContent: 'space-between',
    gap: W(12),
    borderRadius: W(20),
    backgroundColor: Palette.field,
  },
  text: { fontSize: W(28), lineHeight: W(40), color: Palette.text },
  quiet: { color: Palette.textQuiet },
  foot: { alignItems: 'flex-end' },
  count: { fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  tooLong: { color: Palette.danger },
}))

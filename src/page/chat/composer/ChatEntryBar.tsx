import { Image, View } from 'react-native'
import icon from '../../../assets/chat/input_chat.png'
import { Text } from '../../../components/basic/Text'
import { TouchableOpacity } from '../../../components/basic/TouchableOpacity'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'

interface ChatEntryBarProps {
  inputText: string
  onOpenInput(): void
}

/** The closed composer: shows the draft, or a hint to write one. */
export function ChatEntryBar({ inputText, onOpenInput }: ChatEntryBarProps) {
  const hint = FitStr('输入消息')
  // A draft of blanks is shown, too.
  const draft = inputText.trim().replace(/\s*\n\s*/g, ' · ') || inputText
  return (
    <View style={styles.row}>
      <TouchableOpacity
        testID="chat-text-entry"
        accessibilityLabel={hint}
        activeOpacity={0.8}
        style={styles.pill}
        onPress={onOpenInput}
      >
        {!draft && <Image source={icon} style={styles.icon} />}
        <Text numberOfLines={1} style={[styles.text, !draft && styles.hint]}>
          {draft || hint}
        </Text>
      </TouchableOpacity>
    </View>
  )
}

const styles = responsiveStyles(() => ({
  row: { alignSelf: 'stretch', paddingHorizontal: W(24), pointerEvents: 'box-none' },
  pill: {
    height: W(96),
    paddingHorizontal: W(36),
    borderRadius: W(48),
    flexDirection: 'row',
    alignItems: 'center',
    columnGap: W(12),
    backgroundColor: alpha(Palette.page, 0.72),
  },
  icon: { width: W(32), height: W(32), opacity: 0.6 },
  text: { flexShrink: 1, fontSize: W(30), lineHeight: W(42), color: Palette.text },
  hint: { color: Palette.textQuiet },
}))

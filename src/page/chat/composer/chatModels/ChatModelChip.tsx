import { Text } from '../../../../components/basic/Text'
import { DebounceButton } from '../../../../components/buttons/DebounceButton'
import { t } from '../../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../../look/LayoutScale'
import { observer } from '../../../../look/observer'
import { alpha, Palette } from '../../../../look/Palette'
import type { ChatModelVM } from './ChatModelVM'

interface ChatModelChipProps {
  store: ChatModelVM
  /** The panel of chat models is open. */
  selected: boolean
  disabled: boolean
  onToggle(): void
}

/** Shows the selected chat model; a tap opens the choice. */
export const ChatModelChip = observer(function ChatModelChip(props: ChatModelChipProps) {
  const { store, selected, disabled, onToggle } = props
  if (!store.enabled) return null
  return (
    <DebounceButton
      testID="chat-model"
      accessibilityLabel={t('chat.model_picker.title')}
      aria-expanded={selected}
      activeOpacity={0.8}
      disabled={disabled}
      style={[styles.chip, selected && styles.selected, disabled && styles.disabled]}
      onPress={onToggle}
    >
      <Text numberOfLines={1} style={styles.name}>
        {store.selectedModel?.name}
      </Text>
    </DebounceButton>
  )
})

const styles = responsiveStyles(() => ({
  chip: {
    maxWidth: W(200),
    height: W(48),
    marginLeft: W(8),
    paddingHorizontal: W(20),
    borderRadius: W(24),
    justifyContent: 'center',
    backgroundColor: alpha(Palette.light, 0.12),
  },
  selected: { backgroundColor: Palette.accent },
  disabled: { opacity: 0.3 },
  name: { fontSize: W(24), lineHeight: W(34), color: Palette.text },
}))

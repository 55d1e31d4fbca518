import { useRef } from 'react'
import { Image, type ImageSourcePropType, View } from 'react-native'
import album from '../../../assets/chat/input_album.png'
import albumOn from '../../../assets/chat/input_album_on.png'
import clothing from '../../../assets/chat/input_clothing.png'
import clothingOn from '../../../assets/chat/input_clothing_on.png'
import collapse from '../../../assets/chat/input_collapse.png'
import expand from '../../../assets/chat/input_expand.png'
import parentheses from '../../../assets/chat/input_parentheses.png'
import suggestion from '../../../assets/chat/input_suggestion.png'
import suggestionOn from '../../../assets/chat/input_suggestion_on.png'
import { TouchableOpacity } from '../../../components/basic/TouchableOpacity'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { type TextKey, t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { ChatInputBarMode } from '../ChatConstants'
import { getInputToolbarHeight } from './ChatInputBarStyles'
import type { ChatInputBarVM, Panel } from './ChatInputBarVM'
import { ChatModelChip } from './chatModels/ChatModelChip'

interface PanelButton {
  panel: Panel
  label: TextKey
  icons: [off: ImageSourcePropType, on: ImageSourcePropType]
}

const PANELS: PanelButton[] = [
  {
    panel: ChatInputBarMode.CLOTHING_PANEL,
    label: 'roleSettingNew.section.outfits',
    icons: [clothing, clothingOn],
  },
  { panel: ChatInputBarMode.ALBUM_PANEL, label: 'chat.album.btn.gallery', icons: [album, albumOn] },
  {
    panel: ChatInputBarMode.REPLY_SUGGESTION_PANEL,
    label: 'chat.input.btn.reply_suggestion',
    icons: [suggestion, suggestionOn],
  },
]

/** Buttons for everything besides typing. While a message is being checked, only the box's size can be changed. */
export const ComposerToolbar = observer(function ComposerToolbar({ bar }: { bar: ChatInputBarVM }) {
  const { sendEntry, chatModelVM } = bar.chat
  const isBusy = sendEntry.isCheckingContentModeration
  /** The caret's position before the press, which may move it. */
  const pressedAt = useRef<number>(undefined)
  return (
    <View style={styles.toolbar}>
      <TouchableOpacity
        accessibilityLabel={t('chat.input.btn.parentheses')}
        disabled={isBusy}
        style={[styles.button, isBusy && styles.dimmed]}
        onPressIn={() => {
          pressedAt.current = bar.getCaret()
        }}
        onPress={() => bar.wrapParens(pressedAt.current ?? bar.getCaret())}
      >
        <Image source={parentheses} style={styles.icon} />
      </TouchableOpacity>
      {PANELS.map(({ panel, label, icons: [off, on] }) => {
        const isOpen = bar.panel === panel
        return (
          <DebounceButton
            key={panel}
            accessibilityLabel={t(label)}
            aria-expanded={isOpen}
            activeOpacity={0.7}
            disabled={isBusy}
            style={[styles.button, isBusy && styles.dimmed]}
            onPress={() => bar.toggle(panel)}
          >
            <Image source={isOpen ? on : off} style={styles.icon} />
          </DebounceButton>
        )
      })}
      <ChatModelChip
        store={chatModelVM}
        selected={bar.panel === ChatInputBarMode.MODEL_PANEL}
        disabled={isBusy}
        onToggle={() => bar.toggle(ChatInputBarMode.MODEL_PANEL)}
      />
      <View style={styles.gap} />
      <DebounceButton
        accessibilityLabel={t(bar.isFull ? 'chat.input.btn.collapse' : 'chat.input.btn.expand')}
        activeOpacity={0.7}
        style={styles.button}
        onPress={bar.toggleFull}
      >
        <Image source={bar.isFull ? collapse : expand} style={styles.icon} />
      </DebounceButton>
    </View>
  )
})

const styles = responsiveStyles(() => ({
  toolbar: {
    height: getInputToolbarHeight(),
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: W(12),
    columnGap: W(4),
  },
  button: { width: W(68), height: W(68), alignItems: 'center', justifyContent: 'center' },
  icon: { width: W(44), height: W(44) },
  dimmed: { opacity: 0.3 },
  gap: { flex: 1 },
}))

import { type ComponentRef, useEffect, useRef, useState } from 'react'
import { ScrollView, View } from 'react-native'
import { Text } from '../../../../components/basic/Text'
import { TouchableOpacity } from '../../../../components/basic/TouchableOpacity'
import { Backdrop } from '../../../../components/buttons/Backdrop'
import { background } from '../../../../core/background'
import { clamp } from '../../../../core/clamp'
import { t } from '../../../../i18n/KeyedI18n'
import { FitStr } from '../../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../../look/LayoutScale'
import { observer } from '../../../../look/observer'
import { Palette } from '../../../../look/Palette'
import { getClothingPanelHeight, ChatInputBarStyles as shared } from '../ChatInputBarStyles'
import type { ChatInputBarVM } from '../ChatInputBarVM'
import { PanelNotice, PanelRing } from '../PanelNotice'

const MENU = { width: 124, height: 88, gap: 8 }

/** The menu above a suggestion after a long press. */
interface Menu {
  text: string
  top: number
  left: number
}

/** Suggested replies: a tap sends one, a long press offers to edit it first. */
export const ReplySuggestionPanel = observer(function ReplySuggestionPanel({ bar }: { bar: ChatInputBarVM }) {
  const { suggestions, sendEntry } = bar.chat
  const { waitingForReplySuggestion: isWaiting } = suggestions
  const { isCheckingContentModeration, isSendingSuggestion } = sendEntry
  const { contextKey } = suggestions
  const panel = useRef<ComponentRef<typeof View>>(null)
  const [menu, setMenu] = useState<Menu>()
  /** The suggestion whose position is being measured for the menu; undefined once the menu was closed. */
  const pressed = useRef<string>(undefined)
  const closeMenu = () => {
    pressed.current = undefined
    setMenu(undefined)
  }
  const load = () => background(suggestions.load(contextKey), 'load suggestions')
  // biome-ignore lint/correctness/useExhaustiveDependencies: what the role says next changes what can be answered
  useEffect(() => {
    closeMenu()
    if (!isWaiting) load()
  }, [contextKey, isWaiting])

  const openMenu = (text: string, card: ComponentRef<typeof View>) => {
    pressed.current = text
    card.measureInWindow((x, y, width) =>
      panel.current?.measureInWindow((left, top, panelWidth) => {
        if (pressed.current !== text) return
        const middle = x - left + (width - W(MENU.width)) / 2
        setMenu({
          text,
          top: Math.max(0, y - top - W(MENU.height + MENU.gap)),
          left: clamp(middle, 0, panelWidth - W(MENU.width)),
        })
      }),
    )
  }

  const isLoading = suggestions.loading || suggestions.key !== contextKey
  const isDisabled = isCheckingContentModeration || isSendingSuggestion
  const content = () => {
    if (isWaiting) return <PanelNotice text={t('chat.input.toast.wait_role_reply')} />
    if (isLoading) return <PanelRing label={t('chat.reply_suggestion.loading_a11y')} />
    if (suggestions.error) return <PanelNotice onRetry={load} />
    return (
      <ScrollView
        key={contextKey}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={shared.choices}
        onScrollBeginDrag={closeMenu}
      >
        {suggestions.items.map((text, index) => (
          <Suggestion
            key={index}
            text={text}
            isDisabled={isDisabled}
            onPress={() => background(bar.sendSuggestion(text), 'send a suggestion')}
            onLongPress={card => openMenu(text, card)}
          />
        ))}
      </ScrollView>
    )
  }
  return (
    <View ref={panel} style={styles.panel}>
      <Text style={[shared.title, styles.title]}>{t('chat.reply_suggestion.title')}</Text>
      {content()}
      {menu && !isWaiting && (
        <>
          <Backdrop onPress={closeMenu} />
          <TouchableOpacity
            style={[styles.menu, { top: menu.top, left: menu.left }]}
            onPress={() => {
              closeMenu()
              bar.editSuggestion(menu.text)
            }}
          >
            <Text style={styles.menuText}>{t('chat.reply_suggestion.menu.edit')}</Text>
          </TouchableOpacity>
        </>
      )}
    </View>
  )
})

interface SuggestionProps {
  text: string
  isDisabled: boolean
  onPress(): void
  onLongPress(card: ComponentRef<typeof View>): void
}

function Suggestion({ text, isDisabled, onPress, onLongPress }: SuggestionProps) {
  const card = useRef<ComponentRef<typeof View>>(null)
  return (
    <View ref={card} collapsable={false}>
      <TouchableOpacity
        testID="reply-suggestion"
        disabled={isDisabled}
        style={[shared.choice, isDisabled && styles.disabled]}
        onPress={onPress}
        onLongPress={() => card.current && onLongPress(card.current)}
      >
        <Text style={styles.text}>{FitStr(text)}</Text>
      </TouchableOpacity>
    </View>
  )
}

const MENU_GROUND = '#4A4A6A'

const styles = responsiveStyles(() => ({
  panel: { height: getClothingPanelHeight() },
  title: { paddingHorizontal: W(32), paddingVertical: W(24) },
  disabled: { opacity: 0.35 },
  text: { fontSize: W(28), lineHeight: W(40), color: Palette.text },
  menu: {
    position: 'absolute',
    width: W(MENU.width),
    height: W(MENU.height),
    borderRadius: W(20),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: MENU_GROUND,
  },
  menuText: { fontSize: W(28), lineHeight: W(40), color: Palette.text },
}))

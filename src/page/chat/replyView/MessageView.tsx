import { type ComponentRef, useEffect, useRef } from 'react'
import { Image, ScrollView, StyleSheet, View } from 'react-native'
import end from '../../../assets/chat/tts_end.png'
import history from '../../../assets/chat/tts_history.png'
import retry from '../../../assets/chat/tts_retry.png'
import { Text } from '../../../components/basic/Text'
import { TouchableOpacity } from '../../../components/basic/TouchableOpacity'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { overScene } from '../../../look/overScene'
import { alpha, Palette } from '../../../look/Palette'
import { clipboard } from '../../../native/clipboard'
import { LinearGradient } from '../../../native/views/LinearGradient'
import { piecesOf } from '../../../services/dialogue/narration'
import { toast } from '../../../services/Toast'
import type { HomeScreen } from '../screen/HomeScreen'
import { ChatPhotoPill } from './ChatPhotoPill'
import { LoadingDots } from './LoadingDots'

interface MessageViewProps {
  home: HomeScreen
  /**
   * Above the open composer the text gets a dark background of its own; on the home screen the screen's gradient is
   * enough.
   */
  inComposer?: boolean
}

/** Dark behind the text, transparent above it, where the role's face is. */
const GROUND = ['transparent', alpha(Palette.dark, 0.25), alpha(Palette.dark, 0.63), alpha(Palette.dark, 0.7)]

/** The user's last words or the role's reply, typed in step with its voice. */
export const MessageView = observer(function MessageView({ home, inComposer = false }: MessageViewProps) {
  const { chat, measures } = home
  const { senderName } = chat
  const { messageText } = chat.round
  const { isAiThinking } = chat.thinking
  const hasExtras = inComposer || !measures.isLandscape
  const photo = hasExtras ? chat.photoPill.pendingChatPhoto : null
  const { sendFailed } = chat.turn
  if (!messageText && !isAiThinking && !photo && !sendFailed) return null
  const hasRetryBelow = sendFailed && (photo || !messageText)
  const space = hasRetryBelow ? styles.aboveRetry : !messageText && photo && styles.photoAlone
  return (
    <View style={styles.box} testID="reply">
      {inComposer && <LinearGradient colors={GROUND} locations={[0, 0.35, 0.75, 1]} style={styles.ground} />}
      <View style={[styles.header, space]}>
        {senderName !== '' && (
          <View style={styles.sender}>
            <Text testID="reply-sender" numberOfLines={1} style={styles.name}>
              {senderName}
            </Text>
          </View>
        )}
        {photo && (
          <ChatPhotoPill
            key={String(photo.photoId)}
            isFading={photo.fadingOut === true}
            onPress={chat.photoPill.onPressChatPhotoPill}
          />
        )}
        <View style={styles.gap} />
        {hasExtras && (
          <DebounceButton
            testID="history"
            accessibilityLabel={FitStr('聊天记录')}
            activeOpacity={0.7}
            hitSlop={12}
            onPress={chat.prompts.onPressHistory}
          >
            <Image source={history} style={styles.history} />
          </DebounceButton>
        )}
        {isAiThinking && <LoadingDots style={StyleSheet.absoluteFill} />}
      </View>
      {messageText !== '' && <Words home={home} />}
      {sendFailed && <RetryRow isLow={photo !== null} onRetry={chat.turn.retrySendText} />}
    </View>
  )
})

/** Non-breaking: keeps the star on the same line as the last word. */
const GLUE = '\u00a0\u2060'

const Words = observer(function Words({ home }: { home: HomeScreen }) {
  const scroll = useRef<ComponentRef<typeof ScrollView>>(null)
  const copy = async () => {
    await clipboard.setText(home.chat.round.messageText)
    toast(t('chat.message.toast.copied'))
  }
  return (
    <ScrollView
      ref={scroll}
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={false}
      style={styles.scroll}
      onContentSizeChange={() => scroll.current?.scrollToEnd({ animated: true })}
      // Scrolls to the end again when the phone was rotated.
      onLayout={() => scroll.current?.scrollToEnd({ animated: false })}
    >
      <TouchableOpacity activeOpacity={1} onLongPress={() => background(copy(), 'copy the words')}>
        <TypedWords home={home} />
      </TouchableOpacity>
    </ScrollView>
  )
})

/** Separate, because it renders again with each character. */
const TypedWords = observer(function TypedWords({ home }: { home: HomeScreen }) {
  const { chat } = home
  const { text, isComplete } = chat.typewriter
  const hasEnded = chat.round.ttsReplyEnded && isComplete
  useEffect(() => {
    if (text) chat.funnel.reportTestReplyRendered()
  }, [text, chat])
  return (
    // "simple" keeps a word on its line while the next ones are typed.
    <Text testID="reply-text" textBreakStrategy="simple" style={styles.text}>
      {piecesOf(text.trimEnd(), hasEnded).map(({ text, isAction, isEnd }, index) => (
        // Browsers allow a line break before any picture, unless `numberOfLines` is 1.
        <Text key={index} numberOfLines={isEnd ? 1 : undefined} style={isAction && styles.action}>
          {text}
          {isEnd && GLUE}
          {isEnd && <Image source={end} style={styles.end} />}
        </Text>
      ))}
    </Text>
  )
})

/** `isLow` keeps the photo's pill free. */
function RetryRow({ isLow, onRetry }: { isLow: boolean; onRetry(): void }) {
  return (
    <View style={[styles.retryRow, isLow && styles.low]}>
      <TouchableOpacity testID="retry" activeOpacity={0.7} style={styles.retry} onPress={onRetry}>
        <Text style={styles.failed}>{FitStr('回复失败')}</Text>
        <Image source={retry} style={styles.retryIcon} />
        <Text style={styles.retryText}>{t('chat.text.retry')}</Text>
      </TouchableOpacity>
    </View>
  )
}

const LINE = 40
/** Design units: the row with the name, and the space above and below the words. */
const HEADER = 52
const ABOVE = 12
const BELOW = 24

/** Returns the view's height in points when it shows a name and so many lines. */
export const getReplyHeight = (lines: number) => W(HEADER) + W(ABOVE) + lines * W(LINE) + W(BELOW)

const styles = responsiveStyles(() => ({
  box: { alignSelf: 'stretch', pointerEvents: 'box-none' },
  ground: { position: 'absolute', left: 0, right: 0, top: -W(90), bottom: 0, pointerEvents: 'none' },
  header: {
    height: W(HEADER),
    marginHorizontal: W(50),
    flexDirection: 'row',
    alignItems: 'center',
    columnGap: W(16),
    pointerEvents: 'box-none',
  },
  photoAlone: { marginBottom: W(24) },
  /** Makes room for the retry row between header and text, or where there is no text. */
  aboveRetry: { marginBottom: W(52) },
  sender: { flexShrink: 1, pointerEvents: 'none' },
  name: { fontSize: W(32), color: Palette.text, ...overScene() },
  gap: { flex: 1, pointerEvents: 'none' },
  history: { width: W(32), height: W(32) },
  /** Whole lines, so that scrolling never cuts one in half. */
  scroll: { flexGrow: 0, maxHeight: 3 * W(LINE), marginTop: W(ABOVE), marginBottom: W(BELOW) },
  text: {
    /** Android measures an empty text without its `lineHeight`: the name above would twitch at the first letter. */
    minHeight: W(LINE),
    paddingHorizontal: W(50),
    fontSize: W(28),
    lineHeight: W(LINE),
    fontWeight: 'bold',
    color: Palette.text,
    ...overScene(),
  },
  action: { fontWeight: 'normal', color: alpha(Palette.text, 0.7) },
  /** Phones align a picture inside a text with the baseline. */
  end: { width: W(28), height: W(28), transform: [{ translateY: W(7) }] },
  retryRow: {
    position: 'absolute',
    zIndex: 1,
    top: Math.max(0, W(50) - 22),
    left: W(110),
    right: W(110),
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
  low: { top: W(90) - 22 },
  retry: { minHeight: 44, flexDirection: 'row', alignItems: 'center', columnGap: W(10) },
  failed: { fontSize: W(26), color: Palette.text, ...overScene() },
  retryIcon: { width: W(28), height: W(28) },
  retryText: { fontSize: W(26), color: Palette.text, ...overScene() },
}))

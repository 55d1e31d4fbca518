import { Observer } from 'mobx-react-lite'
import { type ReactNode, useEffect, useState } from 'react'
import { Animated, StyleSheet, View } from 'react-native'
import { Backdrop } from '../../../components/buttons/Backdrop'
import { bottomSapce, responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import { ChatInputBarMode } from '../ChatConstants'
import type { HomeScreen } from '../screen/HomeScreen'
import { ChatAlbumPanel } from './album/ChatAlbumPanel'
import { getClothingPanelHeight, getInputMargin } from './ChatInputBarStyles'
import { ChatInputBarVM } from './ChatInputBarVM'
import { ComposerField } from './ComposerField'
import { ChatModelPanel } from './chatModels/ChatModelPanel'
import { inputLift } from './composerLayout'
import { ClothingPanel } from './outfits/ClothingPanel'
import { ReplySuggestionPanel } from './suggestions/ReplySuggestionPanel'
import { useGlide } from './useGlide'

interface ChatInputBarProps {
  home: HomeScreen
  /** Shown above the input box: the role's words. */
  reply: ReactNode
  /** Shown above everything else, unless the field fills the screen. */
  keyboardDisplaySwitch?: ReactNode
}

/** Milliseconds; shorter than the keyboard's own animation. */
const FADING = 110

/** The open composer. Fades in and out with the home store's `showInputBar`. */
export const ChatInputBar = observer(function ChatInputBar(props: ChatInputBarProps) {
  const isOpen = props.home.composer.showInputBar
  const [isDrawn, setDrawn] = useState(isOpen)
  if (isOpen && !isDrawn) setDrawn(true)
  return isDrawn ? <OpenBar {...props} isOpen={isOpen} onGone={() => setDrawn(false)} /> : null
})

interface OpenBarProps extends ChatInputBarProps {
  isOpen: boolean
  onGone(): void
}

const OpenBar = observer(function OpenBar(props: OpenBarProps) {
  const { home, reply, keyboardDisplaySwitch, isOpen, onGone } = props
  const [bar] = useState(() => new ChatInputBarVM(home))
  const [presence] = useState(() => new Animated.Value(0))
  // biome-ignore lint/correctness/useExhaustiveDependencies: it begins and ends with being open
  useEffect(() => {
    Animated.timing(presence, {
      toValue: isOpen ? 1 : 0,
      duration: FADING,
      useNativeDriver: true,
    }).start(({ finished }) => finished && !isOpen && onGone())
    return isOpen ? bar.start() : undefined
  }, [isOpen])

  const lift = isOpen ? inputLift(home.composer.chatInputBarMode, bar.keyboard.height) : 0
  const translateY = useGlide(-lift)
  const replyOpacity = useGlide(bar.isReplyInTheWay ? 0 : 1)
  return (
    <Animated.View
      testID="composer"
      style={[StyleSheet.absoluteFill, isOpen ? styles.passing : styles.gone, { opacity: presence }]}
    >
      {!bar.isFull && <Backdrop onPress={bar.close} />}
      <Animated.View style={[styles.column, { transform: [{ translateY }] }]}>
        {isOpen && !bar.isFull && (
          <Animated.View
            aria-hidden={bar.isReplyInTheWay}
            style={[bar.isReplyInTheWay ? styles.gone : styles.passing, { opacity: replyOpacity }]}
          >
            {reply}
          </Animated.View>
        )}
        <View style={[styles.surface, bar.isFull && styles.full]}>
          <ComposerField bar={bar} lift={lift} />
          <View style={styles.below}>
            <Observer>{() => panelOf(bar)}</Observer>
          </View>
        </View>
      </Animated.View>
      {isOpen && !bar.isFull && keyboardDisplaySwitch}
    </Animated.View>
  )
})

function panelOf(bar: ChatInputBarVM) {
  const { chat } = bar
  switch (bar.panel) {
    case ChatInputBarMode.REPLY_SUGGESTION_PANEL:
      return <ReplySuggestionPanel bar={bar} />
    case ChatInputBarMode.MODEL_PANEL:
      return (
        <ChatModelPanel
          store={chat.chatModelVM}
          onDiamondInsufficient={() => {
            bar.closePanel()
            chat.sharedAlert.promptDiamonds()
          }}
        />
      )
    case ChatInputBarMode.CLOTHING_PANEL:
      return <ClothingPanel bar={bar} />
    case ChatInputBarMode.ALBUM_PANEL:
      return bar.photoPick.hasAlbum ? <ChatAlbumPanel bar={bar} /> : null
    default:
      return null
  }
}

/** At least as high as any panel or keyboard. */
const getRoomBelow = () => getClothingPanelHeight() + bottomSapce() + W(200)

const styles = responsiveStyles(() => ({
  passing: { pointerEvents: 'box-none' },
  gone: { pointerEvents: 'none' },
  /** Extends below the screen: on Android a view outside its parent's bounds can't be scrolled. */
  column: {
    ...StyleSheet.absoluteFill,
    bottom: -getRoomBelow(),
    justifyContent: 'flex-end',
    pointerEvents: 'box-none',
  },
  surface: { padding: getInputMargin(), paddingBottom: 0, backgroundColor: Palette.page },
  full: { borderTopLeftRadius: W(44), borderTopRightRadius: W(44) },
  /** Below the screen until the input box is lifted. */
  below: { height: getRoomBelow(), marginHorizontal: -getInputMargin() },
}))

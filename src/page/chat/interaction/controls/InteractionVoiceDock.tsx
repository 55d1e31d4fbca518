import { useEffect } from 'react'
import {
  Animated,
  AppState,
  type GestureResponderHandlers,
  Image,
  type ImageSourcePropType,
  View,
} from 'react-native'
import collapse from '../../../../assets/chat/touch/collapse.png'
import microphone from '../../../../assets/chat/touch/microphone.png'
import narrator from '../../../../assets/chat/touch/narrator.png'
import { Text } from '../../../../components/basic/Text'
import { DebounceButton } from '../../../../components/buttons/DebounceButton'
import { t } from '../../../../i18n/KeyedI18n'
import { FitStr } from '../../../../i18n/SourceTextI18n'
import { PIXEL, responsiveStyles, W } from '../../../../look/LayoutScale'
import { observer } from '../../../../look/observer'
import { alpha, Palette } from '../../../../look/Palette'
import { useReducedMotion } from '../../../../look/useReducedMotion'
import type { VoiceDock } from './VoiceDock'

interface InteractionVoiceDockProps {
  dock: VoiceDock
  viewportWidth?: number
  narrationPanHandlers: GestureResponderHandlers
  conversationPanHandlers: GestureResponderHandlers
}

/** The buttons to speak, at the lower right. Closed, it leaves the role beneath them free to be touched. */
export const InteractionVoiceDock = observer(function InteractionVoiceDock({
  dock,
  viewportWidth = 390,
  ...handlers
}: InteractionVoiceDockProps) {
  const { isExpanded, isMoving, progress, views } = dock
  const isReduced = useReducedMotion(true)
  useEffect(() => dock.setReduced(isReduced), [dock, isReduced])
  useEffect(() => {
    const app = AppState.addEventListener('change', state => state !== 'active' && dock.finishAnimation())
    return () => app.remove()
  }, [dock])
  const side = Math.max(44, W(88))
  const gap = Math.max(6, W(12))
  const width = Math.max(100, Math.min(W(560), viewportWidth - side - gap - W(48)))
  const at = (inputRange: number[], outputRange: number[]) =>
    progress.interpolate({ inputRange, outputRange })
  const icon = (source: ImageSourcePropType, shares: number[]) => (
    <Animated.Image source={source} style={[styles.icon, { opacity: at([0, 0.25, 0.6, 1], shares) }]} />
  )
  return (
    <View
      ref={view => {
        views.dock = view
      }}
      collapsable={false}
      testID="interaction-voice-dock"
      style={[styles.dock, { width: width + gap + side, height: Math.max(side, W(96)) }]}
    >
      <Animated.View
        aria-hidden={!isExpanded || isMoving}
        testID="interaction-voice-panel"
        style={[
          { width, pointerEvents: isExpanded ? 'box-none' : 'none' },
          {
            opacity: at([0, 0.15, 0.75, 1], [0, 0.25, 1, 1]),
            transform: [{ translateX: at([0, 1], [0.05 * width, 0]) }, { scaleX: at([0, 1], [0.9, 1]) }],
          },
        ]}
      >
        <InteractionHoldBar {...handlers} />
      </Animated.View>
      <View
        ref={view => {
          views.toggle = view
        }}
        collapsable={false}
        testID="interaction-voice-toggle-bounds"
        style={styles.bounds}
      >
        <DebounceButton
          testID="interaction-voice-toggle"
          accessibilityLabel={FitStr(isExpanded ? '收起语音操作' : '展开语音操作')}
          aria-expanded={isExpanded}
          activeOpacity={0.7}
          style={[styles.toggle, { width: side, height: side, borderRadius: side / 2 }]}
          onPress={dock.toggle}
        >
          {icon(microphone, [1, 1, 0, 0])}
          {icon(collapse, [0, 0, 1, 1])}
        </DebounceButton>
      </View>
    </View>
  )
})

type HoldBarProps = Pick<InteractionVoiceDockProps, 'narrationPanHandlers' | 'conversationPanHandlers'>

const InteractionHoldBar = ({ narrationPanHandlers, conversationPanHandlers }: HoldBarProps) => (
  <View testID="interaction-voice-pill" style={styles.pill}>
    <Half
      name="narration"
      icon={narrator}
      label={t('chat.hold_bar.btn.narration')}
      handlers={narrationPanHandlers}
    />
    <View style={styles.divider} />
    <Half
      name="conversation"
      icon={microphone}
      label={t('chat.hold_bar.btn.hold_to_speak')}
      handlers={conversationPanHandlers}
    />
  </View>
)

interface HalfProps {
  name: string
  icon: ImageSourcePropType
  label: string
  handlers: GestureResponderHandlers
}

const Half = ({ name, icon, label, handlers }: HalfProps) => (
  <View
    {...handlers}
    accessible
    collapsable={false}
    role="button"
    accessibilityLabel={label}
    testID={`interaction-hold-${name}`}
    style={styles.half}
  >
    <Image source={icon} style={styles.halfIcon} />
    <Text numberOfLines={2} style={styles.label}>
      {label}
    </Text>
  </View>
)

const GLASS = { backgroundColor: 'rgba(34, 30, 66, 0.82)', borderColor: alpha(Palette.light, 0.14) }

const styles = responsiveStyles(() => ({
  dock: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  bounds: { pointerEvents: 'box-none' },
  toggle: { ...GLASS, borderWidth: PIXEL, alignItems: 'center', justifyContent: 'center' },
  icon: { position: 'absolute', width: W(40), height: W(40) },
  pill: {
    ...GLASS,
    height: W(96),
    borderRadius: W(48),
    borderWidth: PIXEL,
    flexDirection: 'row',
    alignItems: 'center',
  },
  divider: { width: PIXEL, height: W(44), backgroundColor: alpha(Palette.light, 0.18) },
  half: {
    flex: 1,
    height: '100%',
    paddingHorizontal: W(16),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: W(12),
  },
  halfIcon: { width: W(40), height: W(40) },
  label: { flexShrink: 1, fontSize: W(28), lineHeight: W(36), fontWeight: '500', color: Palette.text },
}))

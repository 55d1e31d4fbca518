import { type ReactNode, useEffect, useState } from 'react'
import { Animated, AppState, Easing, StyleSheet, View } from 'react-native'
import { useLessMotion } from '../../../look/useLessMotion'
import { isIOS } from '../../../native/platform'
import { BlurView } from '../../../native/views/BlurView'

const INTERACTION_CHROME_FADE_MS = 180
const INTERACTION_DEFOCUS_DURATION_MS = 300
/** How blurred the scene is at most, and when. */
const INTERACTION_DEFOCUS_PEAK = 0.55
const INTERACTION_DEFOCUS_PEAK_AT = 0.3

interface InteractionChromeTransitionProps {
  /** The outfit can be touched, and has controls of its own. */
  active: boolean
  /** The change can be seen: the scene is there and nothing covers it. */
  animate: boolean
  interaction: ReactNode
  /** Draws the usual controls, if they are to be there at all. */
  children(showNormal: boolean): ReactNode
}

function useIsAppActive() {
  const [isActive, setActive] = useState(() => !/inactive|background/.test(AppState.currentState ?? ''))
  useEffect(() => {
    const subscription = AppState.addEventListener('change', state => setActive(state === 'active'))
    return () => subscription.remove()
  }, [])
  return isActive
}

/** Changes between the usual controls and those of the touch interaction, while the scene blurs for a moment. */
export function InteractionChromeTransition({
  active,
  animate,
  interaction,
  children,
}: InteractionChromeTransitionProps) {
  const [values] = useState(() => ({
    interaction: new Animated.Value(active ? 1 : 0),
    defocus: new Animated.Value(0),
  }))
  /** For which `active` the controls stand; null during a change, when both are there. */
  const [settled, setSettled] = useState<boolean | null>(active)
  const isAppActive = useIsAppActive()
  const isStill = useLessMotion(true)
  const isChanging = settled !== active && animate && isAppActive && !isStill

  // biome-ignore lint/correctness/useExhaustiveDependencies: that it has begun doesn't begin a change anew.
  useEffect(() => {
    if (!isChanging) {
      values.interaction.setValue(active ? 1 : 0)
      values.defocus.setValue(0)
      return setSettled(active)
    }
    // Turned round halfway, the blur runs on from where it stands.
    if (settled !== null) values.defocus.setValue(0)
    setSettled(null)
    const change = Animated.parallel([
      Animated.timing(values.interaction, {
        toValue: active ? 1 : 0,
        duration: INTERACTION_CHROME_FADE_MS,
        easing: Easing.out(Easing.quad),
        useNativeDriver: true,
      }),
      Animated.timing(values.defocus, {
        toValue: 1,
        duration: INTERACTION_DEFOCUS_DURATION_MS,
        easing: Easing.linear,
        useNativeDriver: true,
      }),
    ])
    change.start(({ finished }) => finished && setSettled(active))
    return () => change.stop()
  }, [active, isChanging, values])

  const blur = values.defocus.interpolate({
    inputRange: [0, INTERACTION_DEFOCUS_PEAK_AT, 1],
    outputRange: [0, INTERACTION_DEFOCUS_PEAK, 0],
  })
  return (
    <View
      style={[StyleSheet.absoluteFill, { zIndex: active ? 4 : 3 }, !isChanging && styles.passing]}
      // During the change a tap reaches nothing.
      onStartShouldSetResponder={() => isChanging}
    >
      {/* Android has no glass that could blur: it would draw a white film. */}
      {isChanging && isIOS && (
        <Animated.View
          aria-hidden
          testID="interaction-chrome-defocus"
          style={[styles.layer, { opacity: blur }]}
        >
          <BlurView blurType="light" blurAmount={8} style={StyleSheet.absoluteFill} />
        </Animated.View>
      )}
      <Animated.View
        aria-hidden={active}
        testID="interaction-chrome-normal"
        style={[
          StyleSheet.absoluteFill,
          active || isChanging ? styles.untouched : styles.passing,
          { opacity: Animated.subtract(1, values.interaction) },
        ]}
      >
        {children(!active || isChanging)}
      </Animated.View>
      {(active || isChanging) && (
        <Animated.View
          aria-hidden={!active}
          testID="interaction-chrome-active"
          style={[
            StyleSheet.absoluteFill,
            active && !isChanging ? styles.passing : styles.untouched,
            { opacity: values.interaction },
          ]}
        >
          {interaction}
        </Animated.View>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  passing: { pointerEvents: 'box-none' },
  untouched: { pointerEvents: 'none' },
})

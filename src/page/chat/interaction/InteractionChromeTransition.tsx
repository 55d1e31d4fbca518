import { type ReactNode, useEffect, useState } from 'react'
import { Animated, AppState, Easing, StyleSheet, View } from 'react-native'
import { useReducedMotion } from '../../../look/useReducedMotion'
import { isIOS } from '../../../native/platform'
import { BlurView } from '../../../native/views/BlurView'

const INTERACTION_CHROME_FADE_MS = 180
const INTERACTION_DEFOCUS_DURATION_MS = 300
/** Highest opacity of the blur, and the part of its duration at which it is reached. */
const INTERACTION_DEFOCUS_PEAK = 0.55
const INTERACTION_DEFOCUS_PEAK_AT = 0.3

interface InteractionChromeTransitionProps {
  /** The interaction is on: its own controls replace the usual ones. */
  active: boolean
  /** False if something hides the change: then it happens at once. */
  animate: boolean
  interaction: ReactNode
  /** Renders the usual controls, if `showNormal`. */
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

/** Fades between the usual controls and those of the touch interaction, while the scene blurs for a moment. */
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
  /** The value of `active` whose controls are shown; null during a change, when both are rendered. */
  const [settled, setSettled] = useState<boolean | null>(active)
  const isAppActive = useIsAppActive()
  const isStill = useReducedMotion(true)
  const isChanging = settled !== active && animate && isAppActive && !isStill

  // biome-ignore lint/correctness/useExhaustiveDependencies: `settled` changes when a change begins, which must not restart it.
  useEffect(() => {
    if (!isChanging) {
      values.interaction.setValue(active ? 1 : 0)
      values.defocus.setValue(0)
      return setSettled(active)
    }
    // A change that is reversed halfway continues the blur.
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
      // Blocks taps during the change.
      onStartShouldSetResponder={() => isChanging}
    >
      {/* iOS only: on Android the blur view draws a white film. */}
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

import { type ComponentProps, createElement } from 'react'
import { Easing, type Animated as PhoneAnimated, StyleSheet, type ViewStyle } from 'react-native'
import original from 'react-native-web/dist/exports/Animated'
import styleSheet from 'react-native-web/dist/exports/StyleSheet'
import AnimatedProps from 'react-native-web/dist/vendor/react-native/Animated/nodes/AnimatedProps'
import { isDrawingDear } from '../phone/graphics'

const Original = original as typeof PhoneAnimated
const toCss = styleSheet as (style: object) => [className: string, style: object]

/** What moves is written to its element, as a phone's native driver does: React draws nothing anew for a frame. */
AnimatedProps.prototype.update = function () {
  const [, style] = toCss(this.__getAnimatedValue().style)
  Object.assign(this._animatedView.style, style)
}

/** A browser has no native driver, and react-native-web warns whoever asks for one. */
const withoutDriver =
  <Value, Config extends object, Result>(animate: (value: Value, config: Config) => Result) =>
  (value: Value, config: Config) =>
    animate(value, { ...config, useNativeDriver: false })

/** Longer than the way of anything that comes or goes: what breathes, spreads or circles. */
const LASTING = 800
/** So many steps a second are enough for that where each of them is dear. */
const CALM_STEPS = 12

/** All that moves calmly takes its steps at the same time: the page is drawn once for them. */
function calm(easing: (at: number) => number) {
  let step = 0
  let place = 0
  return (at: number) => {
    if (!isDrawingDear()) return easing(at)
    const now = Math.floor((performance.now() / 1000) * CALM_STEPS)
    if (now !== step || at >= 1) place = easing(at)
    step = now
    return place
  }
}

const timing: typeof Original.timing = (value, config) => {
  const { duration = 500, easing = Easing.inOut(Easing.ease) } = config
  return Original.timing(value, duration >= LASTING ? { ...config, easing: calm(easing) } : config)
}

const LAYER = { willChange: 'transform' } as const

/** On a phone every view is a layer of its own; a browser would paint a moving one anew for each frame. */
function View(props: ComponentProps<typeof PhoneAnimated.View>) {
  const { transform, pointerEvents } = StyleSheet.flatten(props.style as ViewStyle) ?? {}
  const style = transform === undefined ? props.style : ([LAYER, props.style] as never)
  // react-native-web knows "box-none" from a style sheet or as a property, but not from a plain style.
  return createElement(Original.View, { pointerEvents, ...props, style })
}

export default {
  ...Original,
  View,
  timing: withoutDriver(timing),
  spring: withoutDriver(Original.spring),
  decay: withoutDriver(Original.decay),
  event: withoutDriver(Original.event as never),
}

import { type ComponentProps, createElement } from 'react'
import { Easing, type Animated as PhoneAnimated, StyleSheet, type ViewStyle } from 'react-native'
import original from 'react-native-web/dist/exports/Animated'
import styleSheet from 'react-native-web/dist/exports/StyleSheet'
import AnimatedProps from 'react-native-web/dist/vendor/react-native/Animated/nodes/AnimatedProps'
import { isDrawingSlow } from '../phone/graphics'

const Original = original as typeof PhoneAnimated
const toCss = styleSheet as (style: object) => [className: string, style: object]

/**
 * Writes animated values directly to the element, as the native driver does, instead of rendering each frame with
 * React.
 */
AnimatedProps.prototype.update = function () {
  const [, style] = toCss(this.__getAnimatedValue().style)
  Object.assign(this._animatedView.style, style)
}

/** Browsers have no native driver, and react-native-web warns if one is requested. */
const withoutDriver =
  <Value, Config extends object, Result>(animate: (value: Value, config: Config) => Result) =>
  (value: Value, config: Config) =>
    animate(value, { ...config, useNativeDriver: false })

class Value extends Original.Value {
  /** Without a second argument, which would request the native driver. */
  constructor(value: number) {
    super(value)
  }
}

/** Milliseconds. Only continuous animations (pulses, ripples, rotations) last longer; transitions are shorter. */
const LASTING = 800
/** Frames per second of continuous animations when drawing is slow. */
const CALM_STEPS = 12

/**
 * Reduces the frame rate of an animation. All of them step at the same moments, so that the page is drawn once for all.
 */
function calm(easing: (at: number) => number) {
  let step = 0
  let place = 0
  return (at: number) => {
    if (!isDrawingSlow()) return easing(at)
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

/**
 * Gives moving views a layer of their own, as phones do for all views: the browser would repaint them for each frame.
 */
function View(props: ComponentProps<typeof PhoneAnimated.View>) {
  const { transform, pointerEvents } = StyleSheet.flatten(props.style as ViewStyle) ?? {}
  const style = transform === undefined ? props.style : ([LAYER, props.style] as never)
  // react-native-web supports "box-none" in style sheets and as a property, but not in inline styles.
  return createElement(Original.View, { pointerEvents, ...props, style })
}

export default {
  ...Original,
  Value,
  View,
  timing: withoutDriver(timing),
  spring: withoutDriver(Original.spring),
  decay: withoutDriver(Original.decay),
  event: withoutDriver(Original.event as never),
}

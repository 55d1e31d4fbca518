import type { Animated as PhoneAnimated } from 'react-native'
import original from 'react-native-web/dist/exports/Animated'

const Original = original as typeof PhoneAnimated

/** A browser has no native driver, and react-native-web warns whoever asks for one. */
const withoutDriver =
  <Value, Config extends object, Result>(animate: (value: Value, config: Config) => Result) =>
  (value: Value, config: Config) =>
    animate(value, { ...config, useNativeDriver: false })

export default {
  ...Original,
  timing: withoutDriver(Original.timing),
  spring: withoutDriver(Original.spring),
  decay: withoutDriver(Original.decay),
  event: withoutDriver(Original.event as never),
}

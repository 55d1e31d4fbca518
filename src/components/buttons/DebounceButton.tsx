import { type ComponentProps, memo, useRef } from 'react'
import type { GestureResponderEvent } from 'react-native'
import { createLog } from '../../core/log'
import { TouchableOpacity } from '../basic/TouchableOpacity'

const log = createLog('DebounceButton')

/** Long enough for a trembling finger, too short for a wish. */
export const Timeout_of_Debounce = 400

export type DebounceButtonProps = ComponentProps<typeof TouchableOpacity> & {
  /** Milliseconds after an accepted press in which no other counts. */
  interval?: number
}

/** The touchable under every button of the app: a second press that follows too fast does nothing. */
export const DebounceButton = memo(
  ({ interval = Timeout_of_Debounce, onPress, ...touchable }: DebounceButtonProps) => {
    const acceptedAt = useRef(Number.NEGATIVE_INFINITY)
    const press = (event: GestureResponderEvent) => {
      // This clock doesn't jump when the phone's time is set.
      const now = performance.now()
      const elapsed = now - acceptedAt.current
      if (elapsed <= interval) return log.info(`忽略快速点击，间隔 : ${Math.round(elapsed)}`)
      acceptedAt.current = now
      onPress?.(event)
    }
    return <TouchableOpacity activeOpacity={1} {...touchable} onPress={onPress && press} />
  },
)

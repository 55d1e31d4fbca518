import { type ComponentProps, memo, useRef } from 'react'
import { createLog } from '../../core/log'
import { TouchableOpacity } from '../basic/TouchableOpacity'

const log = createLog('DebounceButton')

/** Milliseconds; filters accidental double taps without delaying intended ones. */
export const Timeout_of_Debounce = 400

export type DebounceButtonProps = ComponentProps<typeof TouchableOpacity> & {
  /** Milliseconds after an accepted press in which others are ignored. */
  interval?: number
}

/** Returns a handler that ignores accidental double taps. */
export function useSinglePress<Event extends unknown[]>(
  onPress: ((...event: Event) => void) | undefined,
  interval = Timeout_of_Debounce,
) {
  const acceptedAt = useRef(Number.NEGATIVE_INFINITY)
  const press = (...event: Event) => {
    // The time of the touch: a slow phone handles two quick taps far apart. Accessibility services send none.
    const pressedAt = (event[0] as { timeStamp?: number } | undefined)?.timeStamp || performance.now()
    const elapsed = pressedAt - acceptedAt.current
    if (elapsed >= 0 && elapsed <= interval) return log.info(`忽略快速点击，间隔 : ${Math.round(elapsed)}`)
    acceptedAt.current = pressedAt
    onPress?.(...event)
  }
  return onPress && press
}

/** The touchable under every button of the app; ignores accidental double taps. */
export const DebounceButton = memo(({ interval, onPress, ...touchable }: DebounceButtonProps) => (
  <TouchableOpacity activeOpacity={1} {...touchable} onPress={useSinglePress(onPress, interval)} />
))

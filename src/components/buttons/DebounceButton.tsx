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
  const last = useRef({ touchedAt: Number.NEGATIVE_INFINITY, handledAt: Number.NEGATIVE_INFINITY })
  const press = (...event: Event) => {
    // Monotonic: unlike `Date.now`, unaffected by changes of the phone's clock.
    const handledAt = performance.now()
    // A slow phone may handle two quick taps far apart, or two slow ones together. Touches have a clock of their own,
    // which on iPhones stops in standby.
    const touchedAt = (event[0] as { timeStamp?: number } | undefined)?.timeStamp || handledAt
    const elapsed = Math.min(handledAt - last.current.handledAt, Math.abs(touchedAt - last.current.touchedAt))
    if (elapsed <= interval) return log.info(`忽略快速点击，间隔 : ${Math.round(elapsed)}`)
    last.current = { touchedAt, handledAt }
    onPress?.(...event)
  }
  return onPress && press
}

/** The touchable under every button of the app; ignores accidental double taps. */
export const DebounceButton = memo(({ interval, onPress, ...touchable }: DebounceButtonProps) => (
  <TouchableOpacity activeOpacity={1} {...touchable} onPress={useSinglePress(onPress, interval)} />
))

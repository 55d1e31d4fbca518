import { type ComponentProps, memo } from 'react'
import { TouchableOpacity } from '../basic/TouchableOpacity'

/** Milliseconds; filters accidental double taps without delaying intended ones. */
export const Timeout_of_Debounce = 400

export type DebounceButtonProps = ComponentProps<typeof TouchableOpacity>

/** The touchable under every button of the app; ignores accidental double taps. */
export const DebounceButton = memo(({ interval = Timeout_of_Debounce, ...button }: DebounceButtonProps) => (
  <TouchableOpacity activeOpacity={1} interval={interval} {...button} />
))

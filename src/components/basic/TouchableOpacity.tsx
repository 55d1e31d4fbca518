import type { ComponentProps } from 'react'
import { TouchableOpacity as PlainTouchableOpacity } from 'react-native'

/** A touchable that dims as much as the whole app does. */
export function TouchableOpacity(props: ComponentProps<typeof PlainTouchableOpacity>) {
  return <PlainTouchableOpacity activeOpacity={0.7} {...props} />
}
export type TouchableOpacity = React.ComponentRef<typeof PlainTouchableOpacity>

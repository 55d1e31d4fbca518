import type { ComponentProps, ComponentRef } from 'react'
import { TouchableOpacity as PlainTouchableOpacity } from 'react-native'

/** Phones know a touchable's `accessibilityRole` alone. */
type Props = Omit<ComponentProps<typeof PlainTouchableOpacity>, 'role'>

/** A touchable that dims as much as the whole app does. A screen reader calls what can be pressed a button. */
export function TouchableOpacity(props: Props) {
  return (
    <PlainTouchableOpacity
      activeOpacity={0.7}
      accessibilityRole={props.onPress ? 'button' : undefined}
      {...props}
    />
  )
}
export type TouchableOpacity = ComponentRef<typeof PlainTouchableOpacity>

import type { ComponentProps, ComponentRef } from 'react'
import { TouchableOpacity as PlainTouchableOpacity } from 'react-native'

/** A touchable that dims as much as the whole app does. A screen reader calls what can be pressed a button. */
export function TouchableOpacity(props: ComponentProps<typeof PlainTouchableOpacity>) {
  return (
    <PlainTouchableOpacity
      activeOpacity={0.7}
      accessibilityRole={props.onPress ? 'button' : undefined}
      {...props}
    />
  )
}
export type TouchableOpacity = ComponentRef<typeof PlainTouchableOpacity>

import { useEffect, useRef, useState } from 'react'
import { type KeyboardAvoidingViewProps, type LayoutRectangle, StyleSheet, View } from 'react-native'
import { KEYBOARD_TIME, keyboardEvents } from '../phone/keyboard'
import Dimensions from './Dimensions'

/** Keeps its content above the keyboard, which react-native-web's version doesn't. */
export default function KeyboardAvoidingView({
  behavior,
  contentContainerStyle,
  enabled = true,
  keyboardVerticalOffset = 0,
  onLayout,
  style,
  children,
  ...props
}: KeyboardAvoidingViewProps) {
  const frame = useRef<LayoutRectangle>(undefined)
  const [covered, setCovered] = useState(0)
  useEffect(
    () =>
      keyboardEvents.on('moves', height => {
        const top = Dimensions.get('window').height - height - keyboardVerticalOffset
        const { y, height: own } = frame.current ?? { y: 0, height: 0 }
        setCovered(height ? Math.max(0, y + own - top) : 0)
      }),
    [keyboardVerticalOffset],
  )
  const room = enabled ? covered : 0
  const moves = { transitionProperty: 'padding-bottom', transitionDuration: `${KEYBOARD_TIME}ms` } as object
  const isPositioned = behavior === 'position'
  return (
    <View
      {...props}
      onLayout={event => {
        // Ignores layouts that the keyboard itself has caused.
        if (!covered) frame.current = event.nativeEvent.layout
        onLayout?.(event)
      }}
      style={[
        style,
        behavior === 'padding' && [
          { paddingBottom: room || StyleSheet.flatten(style)?.paddingBottom },
          moves,
        ],
        behavior === 'height' && room > 0 && { height: frame.current!.height - room, flex: 0 },
      ]}
    >
      {isPositioned ? <View style={[contentContainerStyle, { bottom: room }]}>{children}</View> : children}
    </View>
  )
}

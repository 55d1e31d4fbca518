import type { ComponentProps } from 'react'
import { type TouchableOpacity as PhoneTouchable, StyleSheet, View } from 'react-native'
import original from 'react-native-web/dist/exports/TouchableOpacity'

const Original = original as typeof PhoneTouchable

/** `contain` keeps the touch area from extending a list's scrollable content. */
const REACH = { ...StyleSheet.absoluteFill, contain: 'layout' }

/**
 * Adds `hitSlop` as an invisible layer, tells browsers which state the phone announces, and keeps touchables without
 * `onPress` out of the Tab order.
 */
export default function TouchableOpacity({
  hitSlop,
  accessibilityState: { selected, expanded } = {},
  children,
  ...touchable
}: ComponentProps<typeof PhoneTouchable>) {
  const reach = (side: 'top' | 'left' | 'right' | 'bottom') =>
    -((typeof hitSlop === 'number' ? hitSlop : hitSlop?.[side]) ?? 0)
  return (
    <Original
      {...{ 'aria-pressed': selected, 'aria-expanded': expanded }}
      {...touchable}
      focusable={touchable.onPress ? touchable.focusable : false}
    >
      {hitSlop != null && (
        <View style={REACH}>
          <View
            style={{
              position: 'absolute',
              top: reach('top'),
              left: reach('left'),
              right: reach('right'),
              bottom: reach('bottom'),
            }}
          />
        </View>
      )}
      {children}
    </Original>
  )
}

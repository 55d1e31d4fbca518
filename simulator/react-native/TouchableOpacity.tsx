import type { ComponentProps } from 'react'
import { type TouchableOpacity as PhoneTouchable, StyleSheet, View } from 'react-native'
import original from 'react-native-web/dist/exports/TouchableOpacity'

const Original = original as typeof PhoneTouchable

/** What lies in it makes no list longer: nobody can scroll to where only touches count. */
const REACH = { ...StyleSheet.absoluteFill, contain: 'layout' }

/**
 * As on phones, touches count a little beside it too (a layer as large as its reach lies in it), and the keyboard goes
 * past what can't be pressed.
 */
export default function TouchableOpacity({
  hitSlop,
  children,
  ...touchable
}: ComponentProps<typeof PhoneTouchable>) {
  const reach = (side: 'top' | 'left' | 'right' | 'bottom') =>
    -((typeof hitSlop === 'number' ? hitSlop : hitSlop?.[side]) ?? 0)
  return (
    <Original {...touchable} focusable={touchable.onPress ? touchable.focusable : false}>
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

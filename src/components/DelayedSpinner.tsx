import { useEffect, useState } from 'react'
import { ActivityIndicator, Animated, StyleSheet } from 'react-native'
import { responsiveStyles, W } from '../look/LayoutScale'
import { Palette } from '../look/Palette'
import { Text } from './basic/Text'

/** Milliseconds; faster responses show no spinner. */
const DELAY = 250
const ENTRY = 200

/** Fills its parent with a spinner, which appears only if loading takes a moment. */
export function DelayedSpinner({ color, text }: { color: string; text?: string }) {
  const [opacity] = useState(() => new Animated.Value(0))
  useEffect(() => {
    const entry = Animated.timing(opacity, {
      toValue: 1,
      delay: DELAY,
      duration: ENTRY,
      useNativeDriver: true,
    })
    entry.start()
    return entry.stop
  }, [opacity])
  return (
    <Animated.View style={[styles.fill, { opacity }]}>
      <ActivityIndicator size="large" color={color} />
      {!!text && <Text style={texts.text}>{text}</Text>}
    </Animated.View>
  )
}

const texts = responsiveStyles(() => ({
  text: { marginTop: W(24), fontSize: W(28), lineHeight: W(40), color: Palette.textQuiet },
}))

const styles = StyleSheet.create({
  fill: {
    ...StyleSheet.absoluteFill,
    justifyContent: 'center',
    alignItems: 'center',
    pointerEvents: 'none',
  },
})

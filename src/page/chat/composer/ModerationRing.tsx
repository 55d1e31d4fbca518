import { useState } from 'react'
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { ChatInputBarStyles, getInputLineHeight } from './ChatInputBarStyles'

/**
 * A spinner behind the last word while the text is being checked. An invisible copy of the text measures where that
 * word ends.
 */
export function ModerationRing({ text }: { text: string }) {
  const [end, setEnd] = useState<{ x: number; y: number }>()
  return (
    <View style={styles.over}>
      <View style={styles.copy}>
        <Text
          aria-hidden
          style={[ChatInputBarStyles.text, styles.unseen]}
          onTextLayout={({ nativeEvent: { lines } }) => {
            const last = lines.at(-1)
            if (last) setEnd({ x: last.x + last.width, y: (lines.length - 1) * getInputLineHeight() })
          }}
        >
          {text}
        </Text>
        {end && (
          <View style={[styles.ring, { left: end.x + W(10), top: end.y }]}>
            <ActivityIndicator size={W(30)} color={Palette.text} />
          </View>
        )}
      </View>
    </View>
  )
}

const styles = responsiveStyles(() => ({
  over: { ...StyleSheet.absoluteFill, justifyContent: 'flex-end', pointerEvents: 'none' },
  /** A text too long for the field is aligned to its end, which is the visible part. */
  copy: { minHeight: '100%' },
  unseen: { opacity: 0 },
  ring: {
    position: 'absolute',
    width: W(30),
    height: getInputLineHeight(),
    alignItems: 'center',
    justifyContent: 'center',
  },
}))

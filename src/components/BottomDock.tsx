import { type ReactNode, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { responsiveStyles, W } from '../look/LayoutScale'
import { Palette } from '../look/Palette'
import { LinearGradient } from '../native/views/LinearGradient'

interface BottomDockProps {
  /** The bottom safe area, in points. */
  inset: number
  /** Receives the bottom padding that the scrolling content needs. */
  onRoom?: (room: number) => void
  /** The page's own colour, as `#RRGGBB`, if it isn't dark. */
  color?: string
  /** Width of the buttons in design units; that of cards by default. */
  width?: number
  children: ReactNode
}

/** Space between the last row and the button, in design units. */
const AIR = 56

/** Holds a screen's main button above the scrolling content, which fades out behind it. */
export function BottomDock({ inset, onRoom, color = Palette.night, width = 666, children }: BottomDockProps) {
  const [height, setHeight] = useState(0)
  return (
    <View
      pointerEvents="box-none"
      style={styles.dock}
      onLayout={({ nativeEvent: { layout } }) => {
        setHeight(layout.height)
        onRoom?.(layout.height - W(HAZE) + W(AIR))
      }}
    >
      <LinearGradient
        colors={[`${color}00`, color, Palette.night]}
        locations={[0, height ? W(HAZE) / height : 0.3, 1]}
        style={styles.haze}
      />
      <View style={[styles.content, { width: W(width), marginBottom: Math.max(inset, 20) }]}>{children}</View>
    </View>
  )
}

const HAZE = 60

const styles = responsiveStyles(() => ({
  dock: { position: 'absolute', left: 0, right: 0, bottom: 0, paddingTop: W(HAZE), alignItems: 'center' },
  haze: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  /** In landscape the button keeps its portrait width if there is room. */
  content: { maxWidth: '92%' },
}))

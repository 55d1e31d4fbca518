import { type ReactNode, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { W } from '../look/LayoutScale'
import { alpha, Palette } from '../look/Palette'
import { responsiveStyles } from '../look/responsiveStyles'
import { useLayoutScaleWidth } from '../look/useLayoutScaleWidth'
import { LinearGradient } from '../native/views/LinearGradient'

interface BottomDockProps {
  /** The system's bar below the button. */
  inset: number
  /** Content that scrolls beneath keeps so much room free at its end. */
  onRoom?: (room: number) => void
  children: ReactNode
}

/** Under the last row, so that it can be read above the button. */
const AIR = 56

/** Where a screen's main button stands: over the content, on a haze into which that fades. */
export function BottomDock({ inset, onRoom, children }: BottomDockProps) {
  useLayoutScaleWidth()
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
        colors={[alpha(Palette.night, 0), Palette.night, Palette.night]}
        locations={[0, height ? W(HAZE) / height : 0.3, 1]}
        style={styles.haze}
      />
      <View style={[styles.content, { marginBottom: Math.max(inset, 20) }]}>{children}</View>
    </View>
  )
}

const HAZE = 60

const styles = responsiveStyles(() =>
  StyleSheet.create({
    dock: { position: 'absolute', left: 0, right: 0, bottom: 0, paddingTop: W(HAZE), alignItems: 'center' },
    haze: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
    /** In a lying phone too the button is as wide as upright, if there is room. */
    content: { width: W(666), maxWidth: '90%' },
  }),
)

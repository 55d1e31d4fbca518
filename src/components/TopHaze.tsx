import { StyleSheet } from 'react-native'
import { W } from '../look/LayoutScale'
import { alpha, Palette } from '../look/Palette'
import { safeArea } from '../native/safeArea'
import { LinearGradient } from '../native/views/LinearGradient'

const COLORS = [alpha(Palette.night, 0.6), alpha(Palette.night, 0.45), alpha(Palette.night, 0)]

/** Keeps the status bar and the back arrow readable on light pictures. */
export function TopHaze() {
  const bar = safeArea.getInsets().top + W(96)
  return (
    <LinearGradient colors={COLORS} locations={[0, 0.45, 1]} style={[styles.haze, { height: bar * 2 }]} />
  )
}

const styles = StyleSheet.create({
  haze: { position: 'absolute', left: 0, right: 0, top: 0, pointerEvents: 'none' },
})

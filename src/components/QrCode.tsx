import { useMemo } from 'react'
import { StyleSheet, View } from 'react-native'
import { toQR } from 'toqr'
import { PIXEL } from '../look/LayoutScale'
import { Palette } from '../look/Palette'

interface QrCodeProps {
  text: string
  /** In points; the code is as large as whole pixels allow within it. */
  size: number
  color?: string
}

/** Dark squares that lie side by side are one. */
function runsOf(text: string) {
  const squares = toQR(text)
  const side = Math.sqrt(squares.length)
  const runs: { x: number; y: number; length: number }[] = []
  squares.forEach((isDark, index) => {
    const [x, y] = [index % side, Math.floor(index / side)]
    const last = runs.at(-1)
    if (!isDark) return
    if (last?.y === y && last.x + last.length === x) last.length += 1
    else runs.push({ x, y, length: 1 })
  })
  return { side, runs }
}

/** A code that other phones read with their camera. */
export function QrCode({ text, size, color = Palette.text }: QrCodeProps) {
  const { side, runs } = useMemo(() => runsOf(text), [text])
  const square = Math.max(1, Math.floor(size / side / PIXEL)) * PIXEL
  return (
    <View style={[styles.box, { width: size, height: size }]}>
      <View style={{ width: side * square, height: side * square }}>
        {runs.map(({ x, y, length }) => (
          <View
            key={`${x} ${y}`}
            style={{
              position: 'absolute',
              left: x * square,
              top: y * square,
              width: length * square,
              height: square,
              backgroundColor: color,
            }}
          />
        ))}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({ box: { alignItems: 'center', justifyContent: 'center' } })

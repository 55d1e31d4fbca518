import { useMemo } from 'react'
import { StyleSheet, View } from 'react-native'
import { toQR } from 'toqr'
import { PIXEL } from '../look/LayoutScale'
import { Palette } from '../look/Palette'

interface QrCodeProps {
  text: string
  /** In points. The code is as large as whole pixels per square allow. */
  size: number
  color?: string
}

/** Merges neighbouring dark squares of a row into one rectangle. */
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

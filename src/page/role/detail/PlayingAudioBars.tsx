import { useEffect, useState } from 'react'
import { Animated, View } from 'react-native'
import { Scope } from '../../../core/Scope'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'

/** Milliseconds in which each bar grows and shrinks once. Every bar starts `STAGGER` later than the one before. */
const PACES = [400, 500, 450]
const STAGGER = 150
const REST = 0.3

/** Animated bars beside the play button. */
export function PlayingAudioBars({ isPlaying }: { isPlaying: boolean }) {
  const [bars] = useState(() => PACES.map(() => new Animated.Value(REST)))
  useEffect(() => {
    if (!isPlaying) return
    const scope = new Scope()
    for (const [index, bar] of bars.entries()) {
      const move = (toValue: number) =>
        Animated.timing(bar, { toValue, duration: PACES[index]!, useNativeDriver: true })
      scope.after(index * STAGGER, () => {
        const dance = Animated.loop(Animated.sequence([move(1), move(REST)]))
        dance.start()
        scope.own(() => dance.stop())
      })
    }
    return () => {
      scope.end()
      for (const bar of bars) bar.setValue(REST)
    }
  }, [bars, isPlaying])
  return (
    <View style={styles.bars}>
      {bars.map((scaleY, index) => (
        <Animated.View key={PACES[index]} style={[styles.bar, { transform: [{ scaleY }] }]} />
      ))}
    </View>
  )
}

const styles = responsiveStyles(() => ({
  bars: { height: W(16), flexDirection: 'row', alignItems: 'flex-end', gap: W(4) },
  bar: {
    width: W(4),
    height: W(16),
    borderRadius: W(2),
    backgroundColor: Palette.light,
    transformOrigin: 'bottom',
  },
}))

import { useEffect, useEffectEvent, useState } from 'react'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { LinearGradient } from '../../native/views/LinearGradient'
import { instantOf } from '../../services/props/propUtil'
import { serverNow } from '../../services/requests/serverNow'
import { Text } from '../basic/Text'
import { LEFT, RIGHT } from '../buttons/GradientButton'
import { timeLeft } from './timeLeft'

interface PropCountdownTagProps {
  /** End of the offer as a Unix time, in seconds or milliseconds. */
  deadlineTimestamp?: number
  /** Name of the offer. Without it nothing is shown, but `onCountdownEnd` still fires. */
  prefix?: string
  /** Fires once, when a running countdown ends. */
  onCountdownEnd?: () => void
}

/** Name and remaining time of an offer, in the upper left corner of a tile. */
export function PropCountdownTag({ deadlineTimestamp, prefix, onCountdownEnd }: PropCountdownTagProps) {
  const deadline = instantOf(deadlineTimestamp)
  const [left, setLeft] = useState(0)
  const end = useEffectEvent(() => onCountdownEnd?.())
  // biome-ignore lint/correctness/useExhaustiveDependencies: `prefix` restarts the countdown for another offer
  useEffect(() => {
    const scope = new Scope()
    const tick = () => {
      const rest = Math.max(0, deadline - serverNow())
      setLeft(rest)
      if (rest) return
      scope.end()
      end()
    }
    setLeft(0)
    if (deadline > serverNow()) {
      scope.every(SECOND, tick)
      tick()
    }
    return scope.end
  }, [deadline, prefix])

  if (!prefix || typeof prefix !== 'string') return null
  return (
    <LinearGradient colors={COLORS} start={LEFT} end={RIGHT} style={styles.tag}>
      <Text numberOfLines={1} style={styles.text}>
        {left ? `${prefix} ${timeLeft(left)}` : prefix}
      </Text>
    </LinearGradient>
  )
}

const COLORS = [Palette.gold, '#FFB45C'] as const
const TIME = '#4A2A00'

const styles = responsiveStyles(() => ({
  tag: {
    position: 'absolute',
    left: 0,
    top: -W(14),
    maxWidth: '100%',
    height: W(36),
    justifyContent: 'center',
    paddingHorizontal: W(16),
    borderRadius: W(18),
    borderBottomLeftRadius: 0,
    pointerEvents: 'none',
  },
  text: { fontSize: W(22), lineHeight: W(30), color: TIME, fontVariant: ['tabular-nums'] },
}))

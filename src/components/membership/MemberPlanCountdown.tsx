import { useEffect, useRef, useState } from 'react'
import type { StyleProp, TextStyle } from 'react-native'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { CommonUtil } from '../../services/values/CommonUtil'
import { Text } from '../basic/Text'

interface MemberPlanCountdownProps {
  /** Initial value in seconds. */
  remainingTime: number
  /** Fires when the offer has ended, then every second until the countdown is unmounted. */
  onRefresh?: () => void
  style?: StyleProp<TextStyle>
}

/** Shows the time that is left of an offer. */
export function MemberPlanCountdown({ remainingTime, onRefresh, style }: MemberPlanCountdownProps) {
  const [seconds, setSeconds] = useState(remainingTime)
  const tick = useRef(() => {})
  tick.current = () => (seconds < 0 ? onRefresh?.() : setSeconds(seconds - 1))
  useEffect(() => {
    const life = new Scope()
    life.every(SECOND, () => tick.current())
    return life.end
  }, [])
  return <Text style={style}>{CommonUtil.getVideoPlayDurationString(seconds)}</Text>
}

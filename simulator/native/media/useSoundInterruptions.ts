import { useEffect, useEffectEvent } from 'react'
import { Scope } from '../../../src/core/Scope'
import { isAndroid } from '../../phone/address'
import { sound } from '../../phone/sound'

/**
 * Simulates interruptions of a player by calls and unplugged headphones. iOS pauses it and doesn't resume; Android only
 * notifies the app.
 */
export function useSoundInterruptions(
  player: () => HTMLMediaElement | null | undefined,
  onInterrupted: () => void,
) {
  const take = useEffectEvent(() => {
    const sounding = player()
    if (!sounding || sounding.paused) return
    if (!isAndroid) sounding.pause()
    onInterrupted()
  })
  useEffect(() => {
    const scope = new Scope()
    scope.own(sound.on('call', isRunning => isRunning && take()))
    scope.own(sound.on('headphones', areIn => areIn || take()))
    return scope.end
  }, [])
}

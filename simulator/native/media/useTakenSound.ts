import { useEffect, useEffectEvent } from 'react'
import { Scope } from '../../../src/core/Scope'
import { isAndroid } from '../../phone/address'
import { sound } from '../../phone/sound'

/**
 * Calls and headphones that are pulled out: an iPhone silences the player, and never lets it go on by itself. Androids
 * only say so, and play on into the call.
 */
export function useTakenSound(player: () => HTMLMediaElement | null | undefined, onTaken: () => void) {
  const take = useEffectEvent(() => {
    const sounding = player()
    if (!sounding || sounding.paused) return
    if (!isAndroid) sounding.pause()
    onTaken()
  })
  useEffect(() => {
    const scope = new Scope()
    scope.own(sound.on('call', isRunning => isRunning && take()))
    scope.own(sound.on('headphones', areIn => areIn || take()))
    return scope.end
  }, [])
}

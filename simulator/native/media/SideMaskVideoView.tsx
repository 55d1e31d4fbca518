import { useEffectEvent, useImperativeHandle, useLayoutEffect, useRef } from 'react'
import { View } from 'react-native'
import { filePath } from '../../../src/native/files/fileAddress'
import { clipError } from '../../../src/native/media/clipError'
import type { SideMaskVideoProps } from '../../../src/native/media/SideMaskVideoView'
import { isAndroid } from '../../phone/address'
import { MaskedPlayer } from '../../video/MaskedPlayer'
import { addressOf } from '../files/files'

// Android's native view mirrors clips, and the app mirrors them back. Coordinates, such as those of a distortion,
// aren't mirrored.
const PICTURE = {
  position: 'absolute',
  width: '100%',
  height: '100%',
  objectFit: 'contain',
  // The rotation can't be seen. Without it and without a GPU, Chromium draws the wrong part of a canvas that something
  // else covers in part.
  transform: `rotate(0.001deg) scaleX(${isAndroid ? -1 : 1})`,
} as const

/** Plays clips with a mask: video elements decode them, a canvas shows the result. */
export function SideMaskVideoView({ ref, style, ...props }: SideMaskVideoProps) {
  const canvas = useRef<HTMLCanvasElement>(null)
  const player = useRef<MaskedPlayer>(undefined)
  const now = useEffectEvent(() => props)

  // A layout effect, so that the player exists before the parent can call the handle.
  useLayoutEffect(() => {
    const made = new MaskedPlayer(
      canvas.current!,
      {
        play: nativeEvent => now().onPlay?.({ nativeEvent }),
        switched: nativeEvent => now().onSwitched?.({ nativeEvent }),
        presented: nativeEvent => now().onPresented?.({ nativeEvent }),
        reaction: nativeEvent => now().onOutfitReaction?.({ nativeEvent }),
        pause: () => now().onPause?.(),
        stop: () => now().onStop?.(),
        end: endUrl => now().onEnd?.({ nativeEvent: { endUrl } }),
        error: (message, url) => now().onError?.(clipError({ message, url }, 'play')),
        preloadError: (message, url) => now().onPreloadError?.(clipError({ message, url }, 'preload')),
      },
      addressOf,
    )
    player.current = made
    return () => {
      player.current = undefined
      made.end()
    }
  }, [])

  useImperativeHandle(ref, () => {
    const ask = (send: (player: MaskedPlayer) => void) => {
      if (player.current) send(player.current)
      return player.current !== undefined
    }
    return {
      playUrl: address => void ask(it => it.playUrl(filePath(address))),
      setNext: address => void ask(it => it.setNext(filePath(address))),
      pause: () => void ask(it => it.pause()),
      resume: () => void ask(it => it.resume()),
      stop: () => void ask(it => it.stop()),
      queueOutfitReaction: (calm, cycle, reaction, token) =>
        ask(it => it.prepareOutfitReaction(filePath(calm), cycle, filePath(reaction), token)),
      allowOutfitReaction: token => ask(it => it.allowOutfitReaction(token)),
      cancelOutfitReaction: token => ask(it => it.cancelOutfitReaction(token)),
      setOutfitWarp: warp => ask(it => it.setOutfitWarp(warp)),
    }
  }, [])

  return (
    <View style={style}>
      <canvas ref={canvas} style={PICTURE} />
    </View>
  )
}

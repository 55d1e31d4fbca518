import { useImperativeHandle, useLayoutEffect, useRef } from 'react'
import { View } from 'react-native'
import { clipError } from '../../src/native/clipError'
import { filePath } from '../../src/native/fileAddress'
import type { SideMaskVideoProps } from '../../src/native/SideMaskVideoView'
import { MaskedPlayer } from '../video/MaskedPlayer'
import { addressOf } from './files'

const FILL = { position: 'absolute', width: '100%', height: '100%', objectFit: 'contain' } as const

/** The browser's masked clip view: two media elements and a canvas. */
export function SideMaskVideoView({ ref, style, ...props }: SideMaskVideoProps) {
  const canvas = useRef<HTMLCanvasElement>(null)
  const player = useRef<MaskedPlayer>(undefined)
  const handlers = useRef(props)
  handlers.current = props

  // The player stands before anybody has the handle: a clip may be asked for at once.
  useLayoutEffect(() => {
    const on = handlers
    const made = new MaskedPlayer(
      canvas.current!,
      {
        play: nativeEvent => on.current.onPlay?.({ nativeEvent }),
        switched: nativeEvent => on.current.onSwitched?.({ nativeEvent }),
        presented: nativeEvent => on.current.onPresented?.({ nativeEvent }),
        reaction: nativeEvent => on.current.onOutfitReaction?.({ nativeEvent }),
        pause: () => on.current.onPause?.(),
        stop: () => on.current.onStop?.(),
        end: endUrl => on.current.onEnd?.({ nativeEvent: { endUrl } }),
        error: (message, url) => on.current.onError?.(clipError({ message, url }, 'play')),
        preloadError: (message, url) => on.current.onPreloadError?.(clipError({ message, url }, 'preload')),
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
    const now = (send: (player: MaskedPlayer) => void) => {
      if (player.current) send(player.current)
      return player.current !== undefined
    }
    return {
      playUrl: address => void now(it => it.playUrl(filePath(address))),
      setNext: address => void now(it => it.setNext(filePath(address))),
      pause: () => void now(it => it.pause()),
      resume: () => void now(it => it.resume()),
      stop: () => void now(it => it.stop()),
      queueOutfitReaction: (calm, cycle, reaction, token) =>
        now(it => it.prepareOutfitReaction(filePath(calm), cycle, filePath(reaction), token)),
      allowOutfitReaction: token => now(it => it.allowOutfitReaction(token)),
      cancelOutfitReaction: token => now(it => it.cancelOutfitReaction(token)),
      setOutfitWarp: warp => now(it => it.setOutfitWarp(warp)),
    }
  }, [])

  return (
    <View style={style}>
      <canvas ref={canvas} style={FILL} />
    </View>
  )
}

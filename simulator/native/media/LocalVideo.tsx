import { useEffect, useEffectEvent, useRef } from 'react'
import { View } from 'react-native'
import { Scope } from '../../../src/core/Scope'
import type { LocalVideoProps } from '../../../src/native/media/LocalVideo'
import { addressOf } from '../files/files'

export const supportsFirstFrame = () => true

const FILL = { position: 'absolute', width: '100%', height: '100%' } as const

/** The browser's video view. */
export function LocalVideo({
  source,
  style,
  resizeMode = 'contain',
  muted = false,
  paused = false,
  repeat = false,
  ...events
}: LocalVideoProps) {
  const element = useRef<HTMLVideoElement>(null)
  const now = useEffectEvent(() => ({ ...events, paused }))

  useEffect(() => {
    const video = element.current!
    let isOver = false
    video.onloadeddata = () => {
      const { duration, videoWidth: width, videoHeight: height } = video
      now().onLoad?.({ duration, width, height })
    }
    video.onerror = () => now().onError?.()
    addressOf(source).then(
      address => {
        if (isOver) return
        video.src = address
        video.requestVideoFrameCallback(() => isOver || now().onFirstFrame?.())
        if (!now().paused) play(video)
      },
      () => isOver || now().onError?.(),
    )
    return () => {
      isOver = true
      video.onloadeddata = video.onerror = null
      release(video)
    }
  }, [source])

  useEffect(() => {
    const video = element.current!
    if (paused) video.pause()
    else if (video.src) play(video)
  }, [paused])

  return (
    <View style={style}>
      <video
        ref={element}
        muted={muted}
        loop={repeat}
        playsInline
        preload="auto"
        style={{ ...FILL, objectFit: resizeMode }}
      />
    </View>
  )
}

/**
 * A browser allows only so many players at a time. One that is emptied turns white at once, while the picture without
 * it may come a moment later.
 */
function release(video: HTMLVideoElement) {
  video.pause()
  new Scope().after(500, () => {
    if (video.isConnected) return
    video.removeAttribute('src')
    video.load()
  })
}

// A hidden page may not play: it goes on when it is seen again.
const play = (video: HTMLVideoElement) => void video.play().catch(() => {})

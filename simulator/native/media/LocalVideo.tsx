/*
 * Plays a video in an element that fills its view. One effect runs for each source: it looks up
 * the address, sets it on the element and starts playback. The other follows later changes of
 * `paused` on the same element.
 */
import { useEffect, useEffectEvent, useRef } from 'react'
import { View } from 'react-native'
import { Scope } from '../../../src/core/Scope'
import type { LocalVideoProps } from '../../../src/native/media/LocalVideo'
import { addressOf } from '../files/files'

export const supportsFirstFrame = () => true
export const hasLocalVideo = true

const FILL = { position: 'absolute', width: '100%', height: '100%' } as const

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
  // The handlers and the lookup outlive the render that made them. Through this they read the
  // latest callbacks and `paused`, without restarting the video.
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
        // The source changed or the view went away during the lookup: a late address must not
        // replace the newer one.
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
    // On mount `src` is still empty, so starting is left to the effect above.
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
 * Frees the player, since browsers limit their number. Delayed: it turns white at once, and may still be visible for a
 * moment.
 */
function release(video: HTMLVideoElement) {
  video.pause()
  new Scope().after(500, () => {
    // Still connected means that only the source changed: emptying the element now would stop the
    // new video.
    if (video.isConnected) return
    video.removeAttribute('src')
    video.load()
  })
}

// Browsers refuse to play while the page is hidden, and resume once it is visible.
const play = (video: HTMLVideoElement) => void video.play().catch(() => {})

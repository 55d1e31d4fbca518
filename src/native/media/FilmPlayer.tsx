import { type Ref, useImperativeHandle, useRef } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import Video, { type VideoRef, ViewType } from 'react-native-video'
import type { VideoFacts } from './LocalVideo'

export interface FilmPlayerHandle {
  /** In seconds. */
  seek(time: number): void
}

interface FilmPlayerProps {
  ref?: Ref<FilmPlayerHandle>
  /** An address on the net, or a file's. */
  source: string
  paused: boolean
  style?: StyleProp<ViewStyle>
  onLoad(film: VideoFacts): void
  /** Seconds since its beginning, four times a second. */
  onProgress(time: number): void
  onBuffer(isBuffering: boolean): void
  onError(): void
  /** Headphones were pulled out: the whole room would hear it. */
  onNoisy(): void
}

/** Shows a film with its sound, whole and again and again, while the app is in front. */
export function FilmPlayer({
  ref,
  source,
  onLoad,
  onProgress,
  onBuffer,
  onError,
  onNoisy,
  ...view
}: FilmPlayerProps) {
  const player = useRef<VideoRef>(null)
  useImperativeHandle(ref, () => ({ seek: time => player.current?.seek(time) }), [])
  return (
    <Video
      {...view}
      ref={player}
      source={{ uri: source }}
      resizeMode="contain"
      repeat
      controls={false}
      playInBackground={false}
      playWhenInactive={false}
      ignoreSilentSwitch="ignore"
      viewType={ViewType.TEXTURE}
      progressUpdateInterval={250}
      onLoad={({ duration, naturalSize: { width, height } }) => onLoad({ duration, width, height })}
      onProgress={({ currentTime }) => onProgress(currentTime)}
      onBuffer={({ isBuffering }) => onBuffer(isBuffering)}
      onError={onError}
      onAudioBecomingNoisy={onNoisy}
    />
  )
}

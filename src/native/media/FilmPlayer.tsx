import { type Ref, useImperativeHandle, useRef, useSyncExternalStore } from 'react'
import { AppState, type StyleProp, type ViewStyle } from 'react-native'
import Video, { type VideoRef, ViewType } from 'react-native-video'
import type { VideoFacts } from './LocalVideo'
import { useInterruptions } from './useInterruptions'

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
  /** Somebody else has the sound: a call, another app, or the whole room once headphones were pulled out. */
  onInterrupted(): void
}

const onAppState = (listener: () => void) => {
  const app = AppState.addEventListener('change', listener)
  return () => app.remove()
}
const isInFront = () => AppState.currentState === 'active'

/** Shows a film with its sound, whole and again and again, while the app is in front. */
export function FilmPlayer({
  ref,
  source,
  paused,
  onLoad,
  onProgress,
  onBuffer,
  onError,
  onInterrupted,
  ...view
}: FilmPlayerProps) {
  // The player's own pause under Control Centre has no end: it goes on only when this changes.
  const isPlaying = useSyncExternalStore(onAppState, isInFront) && !paused
  const interruptions = useInterruptions(isPlaying, onInterrupted)
  const player = useRef<VideoRef>(null)
  useImperativeHandle(ref, () => ({ seek: time => player.current?.seek(time) }), [])
  return (
    <Video
      {...view}
      ref={player}
      source={{ uri: source }}
      paused={!isPlaying}
      resizeMode="contain"
      repeat
      controls={false}
      playInBackground={false}
      playWhenInactive
      ignoreSilentSwitch="ignore"
      viewType={ViewType.TEXTURE}
      progressUpdateInterval={250}
      onLoad={({ duration, naturalSize: { width, height } }) => onLoad({ duration, width, height })}
      onProgress={({ currentTime }) => onProgress(currentTime)}
      onBuffer={({ isBuffering }) => onBuffer(isBuffering)}
      onError={onError}
      {...interruptions}
    />
  )
}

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
  /** Address on the web, or of a local file. */
  source: string
  paused: boolean
  style?: StyleProp<ViewStyle>
  onLoad(film: VideoFacts): void
  /** Position in seconds, four times a second. */
  onProgress(time: number): void
  onBuffer(isBuffering: boolean): void
  onError(): void
  /** The video has lost the phone's sound: to a call or another app, or because headphones were unplugged. */
  onInterrupted(): void
}

const onAppState = (listener: () => void) => {
  const app = AppState.addEventListener('change', listener)
  return () => app.remove()
}
const isInFront = () => AppState.currentState === 'active'

/** Plays a video with sound, uncropped and in a loop, while the app is in the foreground. */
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
  // Under Control Centre the player pauses by itself, and only resumes when `paused` changes.
  const isPlaying = useSyncExternalStore(onAppState, isInFront) && !paused
  const interruptions = useInterruptions(isPlaying, onInterrupted)
  const player = useRef<VideoRef>(null)
  useImperativeHandle(ref, () => ({ seek: time => player.current?.seek(time) }), [])
  return (
    <Video
      {...view}
      ref={player}
      accessibilityIgnoresInvertColors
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
      // Also in the background: the film would resume aloud.
      onAudioBecomingNoisy={onInterrupted}
    />
  )
}

import { type ComponentRef, type Ref, useImperativeHandle, useRef } from 'react'
import { codegenNativeCommands, type HostComponent, type StyleProp, type ViewStyle } from 'react-native'
import { filePath } from '../files/fileAddress'
import { hostView } from '../host/hostView'
import { clipError } from './clipError'

/**
 * A clip has started, or followed another. `cycle` numbers the playbacks from 1 on: all frames of one have the same
 * number.
 */
export interface ClipEvent {
  /** The path that the command has named. */
  currentUrl: string
  cycle: number
  /** Set if the clip is a reaction to a touch. */
  outfitToken?: number
  /** Like `outfitToken`, this keeps the script from queueing a calm clip. A new host doesn't need it. */
  outfitFallbackRepeat?: boolean
}

/** A frame was drawn. The first of each cycle is enough, after its `onPlay` or `onSwitched`. */
export interface PresentedEvent {
  currentUrl: string
  cycle: number
  /** Size of the picture, without the mask. */
  width: number
  height: number
  token?: number
}

export interface ClipErrorEvent {
  message: string
  url: string
  error: { localizedDescription: string }
}

export interface OutfitReactionEvent {
  /** "rejected": the calm clip is no longer on screen, or the reaction can't be played. */
  phase: 'accepted' | 'rejected' | 'cancelled' | 'finished'
  token: number
}

/** Deforms the picture around a touch; the host decides how it fades. Coordinates are parts of the picture. */
export interface OutfitWarp {
  polygon: [x: number, y: number][]
  center: [x: number, y: number]
  delta: [x: number, y: number]
}

type Handler<Event> = (event: { nativeEvent: Event }) => void

export interface SideMaskVideoProps {
  ref?: Ref<SideMaskVideoHandle>
  style?: StyleProp<ViewStyle>
  muted?: boolean
  onPlay?: Handler<ClipEvent>
  onSwitched?: Handler<ClipEvent>
  onPresented?: Handler<PresentedEvent>
  onOutfitReaction?: Handler<OutfitReactionEvent>
  onPause?: () => void
  onStop?: () => void
  onError?: Handler<ClipErrorEvent>
  onPreloadError?: Handler<ClipErrorEvent>
  /** The app doesn't listen to this and the next event. */
  onEnd?: Handler<{ endUrl: string }>
  onDebug?: Handler<unknown>
}

/**
 * Plays one local clip and holds the next, to which it switches when the current one ends. The app never passes an empty
 * address.
 */
export interface SideMaskVideoHandle {
  /** Drops the waiting clip. */
  playUrl(address?: string): void
  setNext(address?: string): void
  pause(): void
  resume(): void
  /** Also clears the picture. */
  stop(): void
  /**
   * Offers a reaction in place of the calm clip on screen. The view answers "accepted" or "rejected". Calm clips go on,
   * repeated or followed by the next, until `allowOutfitReaction`; then the reaction is shown at once, and `onPresented`
   * has its token. At its end the view reports "finished" and returns to the calm clip with `onSwitched`, upon which the
   * app queues another. `cancelOutfitReaction`, `playUrl`, `stop` and a failure after "accepted" end it with "cancelled".
   * This and the functions below return false if there is no view.
   */
  queueOutfitReaction(calm: string, cycle: number, reaction: string, token: number): boolean
  allowOutfitReaction(token: number): boolean
  cancelOutfitReaction(token: number): boolean
  setOutfitWarp(warp: OutfitWarp | null): boolean
}

type NativeProps = Omit<SideMaskVideoProps, 'ref'>
type NativeView = ComponentRef<HostComponent<NativeProps>>

interface Commands {
  playUrl(view: NativeView, path: string): void
  setNext(view: NativeView, path: string): void
  pause(view: NativeView): void
  resume(view: NativeView): void
  stop(view: NativeView): void
  prepareOutfitReaction(view: NativeView, calm: string, cycle: number, reaction: string, token: number): void
  allowOutfitReaction(view: NativeView, token: number): void
  cancelOutfitReaction(view: NativeView, token: number): void
  setOutfitWarp(view: NativeView, warp: OutfitWarp | null): void
}

const Native = hostView<NativeProps>('SideMaskVideoView')
const commands = codegenNativeCommands<Commands>({
  supportedCommands: [
    'playUrl',
    'setNext',
    'pause',
    'resume',
    'stop',
    'prepareOutfitReaction',
    'allowOutfitReaction',
    'cancelOutfitReaction',
    'setOutfitWarp',
  ],
})

/**
 * Plays the role's clips. The left half of the video is the picture, the right half its mask: white is opaque. Android's
 * view mirrors the picture.
 */
export function SideMaskVideoView({
  ref,
  muted = true,
  onError,
  onPreloadError,
  ...props
}: SideMaskVideoProps) {
  const view = useRef<NativeView>(null)

  // Commands are ignored once the native view is gone.
  useImperativeHandle(ref, () => {
    const send = (command: (view: NativeView) => void): boolean => {
      if (view.current) command(view.current)
      return view.current !== null
    }
    return {
      playUrl: address => void send(it => commands.playUrl(it, filePath(address))),
      setNext: address => void send(it => commands.setNext(it, filePath(address))),
      pause: () => void send(commands.pause),
      resume: () => void send(commands.resume),
      stop: () => void send(commands.stop),
      queueOutfitReaction: (calm, cycle, reaction, token) =>
        send(it => commands.prepareOutfitReaction(it, filePath(calm), cycle, filePath(reaction), token)),
      allowOutfitReaction: token => send(it => commands.allowOutfitReaction(it, token)),
      cancelOutfitReaction: token => send(it => commands.cancelOutfitReaction(it, token)),
      setOutfitWarp: warp => send(it => commands.setOutfitWarp(it, warp)),
    }
  }, [])

  if (!Native) return null
  return (
    <Native
      {...props}
      ref={view}
      muted={muted}
      onError={event => onError?.(clipError(event.nativeEvent, 'play'))}
      onPreloadError={event => onPreloadError?.(clipError(event.nativeEvent, 'preload'))}
    />
  )
}

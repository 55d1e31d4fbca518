import type { SideMaskVideoHandle } from '../../../native/media/SideMaskVideoView'
import type { VoiceHold } from '../../chat/voice/OutfitVoiceBuffer'
import type { HapticMode } from '../haptics/hapticsProfile'
import type { SeenView } from '../measureInWindow'
import type { OutfitPack } from '../OutfitPack'
import type { ReactionScope } from '../reaction/VariantHistory'
import type { ReportStage } from '../reportOutfitInteraction'
import type { CalmFrame, Projection, WindowPoint } from './picture'

/** A touch event of one finger. */
export interface RawTouch extends WindowPoint {
  /** Number of fingers on the screen. */
  fingers: number
  timestamp: number
}

/** Events for the visual effects of a touch. */
export type OutfitFeedbackEvent =
  | (WindowPoint & { kind: 'contact'; time: number; touchId: number })
  | (WindowPoint & { kind: 'rub'; time: number })
  /**
   * Whether the region under the finger reacts. `press` is the point where the finger came down, if the region there
   * reacts, too.
   */
  | { kind: 'zone'; touchId: number; inside: boolean; press?: WindowPoint }
  | { kind: 'release' }
  /** The clip view has accepted a reaction; `bonus` for a rare variant. */
  | (WindowPoint & { kind: 'accepted' | 'bonus'; token: number; hotspot: boolean })
  /** Clears the light at the finger, but not that of a reaction. */
  | { kind: 'clear-base' }
  | { kind: 'clear' }

/** What touching an outfit needs of the home screen. Everything that can change is observable. */
export interface InteractionHost {
  readonly scope: ReactionScope
  readonly pack: OutfitPack
  /** The scene takes touches: it is available, the microphone is off, and no sheet is open. */
  readonly isTouchable: boolean
  /** The role is visible and can react. */
  readonly isSceneAvailable: boolean
  /** The microphone is open, or being closed. */
  readonly isCapturing: boolean
  /** Why no message can be sent to the role now. */
  readonly messageBlock: 'tutorial_open' | 'moderating' | 'role_speaking' | null
  /** A view that covers the drawn clip; measured to find its place in the window. */
  readonly picture: SeenView | null
  /** The calm clip on screen; null until its first frame is drawn. */
  readonly frame: CalmFrame | null
  /** A calm clip of this outfit plays. While `frame` is still null, a touch may wait for it. */
  readonly canCarryGesture: boolean
  readonly player: SideMaskVideoHandle | null
  readonly affinityLevel: unknown
  readonly hapticMode: HapticMode | null

  measureProjection(): Promise<Projection | null>
  /** False for points on the controls. */
  hapticPointAllowed(point: WindowPoint): boolean
  /** Called when a locked region was touched, with the level that unlocks it. */
  onLocked(level: number): void
  feedback(event: OutfitFeedbackEvent): void
  report: ReportStage
  /** Returns a clip's local file, downloaded if necessary. */
  cache(address: string, key: string): Promise<string | undefined>
  /** Sends a message in the user's name, and holds the voice of the reply. True once it was sent. */
  send(text: string, voice: VoiceHold): Promise<boolean>
  releaseVoice(token: number): boolean
  cancelVoice(token: number, shouldPlay: boolean): void
}

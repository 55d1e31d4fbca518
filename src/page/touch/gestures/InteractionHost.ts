import type { SideMaskVideoHandle } from '../../../native/media/SideMaskVideoView'
import type { VoiceHold } from '../../chat/voice/OutfitVoiceBuffer'
import type { HapticMode } from '../haptics/hapticsProfile'
import type { SeenView } from '../measureInWindow'
import type { OutfitPack } from '../OutfitPack'
import type { ReactionScope } from '../reaction/VariantHistory'
import type { ReportStage } from '../reportOutfitInteraction'
import type { CalmFrame, Projection, WindowPoint } from './picture'

/** One finger's touch, as the screen tells it. */
export interface RawTouch extends WindowPoint {
  /** So many are on the screen. */
  fingers: number
  timestamp: number
}

/** What there is to see of a touch. */
export type OutfitFeedbackEvent =
  | (WindowPoint & { kind: 'contact'; time: number; touchId: number })
  | (WindowPoint & { kind: 'rub'; time: number })
  /** Whether something answers under the finger; `press`: it did where the finger came down. */
  | { kind: 'zone'; touchId: number; inside: boolean; press?: WindowPoint }
  | { kind: 'release' }
  /** The role is about to react; `bonus`: with something rare. */
  | (WindowPoint & { kind: 'accepted' | 'bonus'; token: number; hotspot: boolean })
  /** The light at the finger goes, the role's own stays. */
  | { kind: 'clear-base' }
  | { kind: 'clear' }

/** What touching an outfit may ask of the home screen. What can change is observable. */
export interface InteractionHost {
  readonly scope: ReactionScope
  readonly pack: OutfitPack
  /** The scene takes touches: it is available, nobody speaks into the phone, no sheet is open. */
  readonly isTouchable: boolean
  /** The role is there to react. */
  readonly isSceneAvailable: boolean
  /** Somebody speaks into the phone, or has just done. */
  readonly isCapturing: boolean
  /** Why nothing can be said to the role now. */
  readonly messageBlock: 'tutorial_open' | 'moderating' | 'role_speaking' | null
  /** Fills the clip as it is seen, and tells where that is. */
  readonly picture: SeenView | null
  /** The calm clip on screen. */
  readonly frame: CalmFrame | null
  /** Between two calm clips there is no frame; a touch may wait for the next. */
  readonly canCarryGesture: boolean
  readonly player: SideMaskVideoHandle | null
  readonly affinityLevel: unknown
  readonly hapticMode: HapticMode | null

  measureProjection(): Promise<Projection | null>
  /** False over the controls. */
  hapticPointAllowed(point: WindowPoint): boolean
  /** What was touched opens at this level. */
  onLocked(level: number): void
  feedback(event: OutfitFeedbackEvent): void
  report: ReportStage
  /** A clip's file on the phone. */
  cache(address: string, key: string): Promise<string | undefined>
  /** Says something in the user's name; the answer's voice is held. True when it went out. */
  send(text: string, voice: VoiceHold): Promise<boolean>
  releaseVoice(token: number): boolean
  cancelVoice(token: number, shouldPlay: boolean): void
}

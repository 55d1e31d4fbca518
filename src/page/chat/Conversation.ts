import type { Id } from '../../core/ids'
import type { HomeState } from './ChatScreenModel'
import type { Composer } from './composer/Composer'
import type { ReplySuggestions } from './composer/suggestions/ReplySuggestions'
import type { Connection } from './connection/Connection'
import type { Trial } from './login/Trial'
import type { PhotoPill } from './replyView/PhotoPill'
import type { Typewriter } from './replyView/Typewriter'
import type { ChatSocket } from './socket/ChatSocket'
import type { Funnel } from './turn/Funnel'
import type { LastReply } from './turn/LastReply'
import type { PhotoTurn } from './turn/PhotoTurn'
import type { Round } from './turn/Round'
import type { TextSession } from './turn/TextSession'
import type { TextTurn } from './turn/TextTurn'
import type { Thinking } from './turn/Thinking'
import type { OngoingReply } from './voice/OngoingReply'
import type { ReplyPlayback } from './voice/ReplyPlayback'

/** All that the parts for connection, messages and replies know of the home. */
export interface Conversation {
  readonly model: HomeState
  readonly connection: Connection
  readonly socket: ChatSocket
  readonly composer: Composer
  readonly suggestions: ReplySuggestions
  readonly trial: Trial
  readonly turn: TextTurn
  readonly photoTurn: PhotoTurn
  readonly session: TextSession
  readonly thinking: Thinking
  readonly voice: ReplyPlayback
  readonly round: Round
  readonly typewriter: Typewriter
  readonly ongoingReply: OngoingReply
  readonly lastReply: LastReply
  readonly photoPill: PhotoPill
  readonly funnel: Funnel

  // From the layers above
  /** The role for which the draft is meant. */
  readonly talksTo: Id
  readonly chatModelVM: { listenModelId(): string | undefined }
  readonly clips: { readonly assets: { retryMissing(): void }; setIsCalmMode(isCalm: boolean): void }
  readonly layout: { setControlsVisible(areVisible: boolean): void }
  readonly login: { readonly showLoginModal: boolean; openLoginModal(entryPoint?: 'trial_limit'): void }
  readonly frameDispatcher: { handleSocketMessage(data: string | Uint8Array): void }
  readonly roles: { readonly switching: { readonly target: Id; untilNamed(): Promise<void> } }
  readonly scene: {
    readonly first: { readonly roleInitializationProgress: number }
    readonly requests: { resumeInitialization(): boolean }
    readonly stored: {
      readonly sceneReceipt: string | null
      readonly startRead: Promise<void>
      showLast(): Promise<void>
    }
  }
  connected(): void
  disconnected(): void
}

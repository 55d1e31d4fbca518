import type { ScreenAlert } from '../../components/dialogs/ScreenAlert'
import type { Id } from '../../core/ids'
import type { Conversation } from './Conversation'
import type { Clips } from './clips/Clips'
import type { Gameplay } from './interaction/Gameplay'
import type { Prompts } from './prompts/Prompts'
import type { Roles } from './roles/Roles'
import type { Scene } from './scene/Scene'
import type { Layout } from './screen/Layout'

/** All that the parts for roles and their scenes know of the home. */
export interface ChatInScene extends Conversation {
  readonly roles: Roles
  readonly scene: Scene
  readonly clips: Clips
  readonly gameplay: Gameplay
  readonly layout: Layout
  readonly prompts: Prompts
  readonly sharedAlert: ScreenAlert

  // From the layer above
  readonly login: Conversation['login'] & {
    readonly newCustomer: { readonly pendingRoleId?: Id; cancel(): void }
  }
  readonly talk: { cancelInteractionRecording(): void }
  readonly isSceneFree: boolean
  isHomeVisible(): boolean
  leaveConversation(): Promise<void>
  reset(): void
}

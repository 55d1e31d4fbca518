import type { ScreenAlert } from '../../components/dialogs/ScreenAlert'
import type { Id } from '../../core/ids'

interface Role {
  roleId: Id
  characterNo?: string
  gender?: string | number
}

/** What pictures and dramas need of the home: who asks, which role is asked, and as it stands there. */
export interface CreationsHost {
  readonly model: {
    readonly isLoggedIn: boolean
    readonly currentRoleId: Id
    readonly currentRole?: Role
    readonly currentStoryboardClothId: string
    readonly backgroundImage: string
  }
  readonly connection: { getUserId(): Id | null; getToySn(): string }
  readonly roles: { handleRoleExpired(role: Role): void }
  /** What is ready stands among the moments. */
  readonly prompts: { fetchMomentUnreadCount(): Promise<void> }
  readonly sharedAlert: Pick<ScreenAlert, 'promptDiamonds'>
}

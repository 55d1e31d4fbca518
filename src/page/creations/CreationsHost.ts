import type { ScreenAlert } from '../../components/dialogs/ScreenAlert'
import type { Id } from '../../core/ids'

interface Role {
  roleId: Id
  characterNo?: string
  gender?: string | number
}

/** What creations need from the home screen: the user, the current role and its scene. */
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
  /** Finished pictures and dramas appear among the moments. */
  readonly prompts: { fetchMomentUnreadCount(): Promise<void> }
  readonly sharedAlert: Pick<ScreenAlert, 'promptDiamonds'>
}

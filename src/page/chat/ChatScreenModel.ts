import { makeAutoObservable, observableRef } from 'mobx'
import { type Id, sameId } from '../../core/ids'
import { UserCenter } from '../../services/account/UserCenter'
import type { ChatStatus } from './ChatConstants'
import type { HomeRole, Storyboard } from './frames'

export type SocketStatus = 'idle' | 'connecting' | 'connected' | 'error' | 'disconnected'

/** Origin of the scene on screen. */
type SceneOrigin =
  /** Received from the server; also without a scene. */
  | 'live'
  /** Stored on the phone: confirmed by the server, or on screen while the connection is lost. */
  | 'stored'
  /** A role switch: the stored scene is shown until the server confirms or replaces it. */
  | 'bridge'

/** The model without its setters, for the parts that only read it. */
export type HomeState = {
  readonly [Key in keyof ChatScreenModel as ChatScreenModel[Key] extends (...args: never[]) => void
    ? never
    : Key]: ChatScreenModel[Key]
}

/**
 * State that nearly every part of the home screen needs: session, scene and roles. Everything else belongs to the
 * parts.
 */
export class ChatScreenModel {
  // Written by `socket/`
  status: SocketStatus = 'idle'
  /** Id of the current session, from the server's "hello". */
  sessionId = ''

  // Written by `show` alone
  chatStatus: ChatStatus = 'initializing'
  sceneOrigin: SceneOrigin = 'live'

  // Written by `scene/`
  storyboard: Storyboard | null = null
  /** Address of a file on the phone, or on the network if it couldn't be downloaded. */
  backgroundImage = ''
  /** From the storyboard. */
  backgroundMD5 = ''

  // Written by `roles/`
  /** In the order of the role panel. */
  roleList: readonly HomeRole[] = []
  currentRoleId: Id = ''
  /**
   * The role that was last chosen on this phone, by the user or automatically. The server may not have activated it
   * yet.
   */
  chosenRoleId: Id = ''

  constructor() {
    // Replaced as a whole, never changed inside.
    makeAutoObservable(this, { storyboard: observableRef, roleList: observableRef })
  }

  /** Changes what the screen shows, and where its scene comes from. */
  show(chatStatus: ChatStatus, sceneOrigin: SceneOrigin = 'live') {
    this.chatStatus = chatStatus
    this.sceneOrigin = sceneOrigin
  }

  setStatus(status: SocketStatus) {
    this.status = status
  }

  /** A new session has begun; empty for none. */
  greeted(sessionId: string) {
    this.sessionId = sessionId
  }

  get isLoggedIn() {
    return UserCenter.isLogin()
  }

  /**
   * The scene on screen comes from the phone's storage: if one of its files is damaged, another scene has to be
   * requested.
   */
  get sceneCacheRestored() {
    return this.sceneOrigin !== 'live'
  }

  get currentRole() {
    return this.roleList.find(role => sameId(role.roleId, this.currentRoleId))
  }

  /** For the closed role panel: the first three roles besides the current one. */
  get collapseRoleList() {
    return this.roleList.filter(role => !sameId(role.roleId, this.currentRoleId)).slice(0, 3)
  }

  /** Picture for the overlays of a role switch and of a cold start. */
  get loadingRoleImageUrl() {
    const wanted = this.currentRoleId || this.chosenRoleId
    const role = this.roleList.find(one => sameId(one.roleId, wanted))
    return (
      role?.appImageUrl ||
      role?.characterTransparentImageUrl ||
      role?.visualClothingUrl ||
      role?.avatarImageUrl ||
      ''
    )
  }

  /** The role that the scene belongs to; empty while there is none. */
  get storyboardRoleId() {
    return String(this.storyboard?.data?.roleId ?? '')
  }

  /** Id of the outfit that the current role wears; empty while another role's scene is shown. */
  get currentStoryboardClothId() {
    const isHers = this.currentRoleId !== '' && sameId(this.storyboardRoleId, this.currentRoleId)
    return isHers ? String(this.storyboard?.data?.cloth ?? '') : ''
  }

  get shortDesc() {
    return this.storyboard?.data?.shortDesc ?? ''
  }

  get description() {
    return this.storyboard?.data?.description ?? ''
  }

  /** Milliseconds since the epoch; 0 if unknown. */
  get endTime() {
    return this.storyboard?.data?.endTime ?? 0
  }
}

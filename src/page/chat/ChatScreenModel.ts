import { makeAutoObservable, observableRef } from 'mobx'
import { type Id, sameId } from '../../core/ids'
import type { ChatStatus } from './ChatConstants'
import type { HomeRole, Storyboard } from './frames'

export type SocketStatus = 'idle' | 'connecting' | 'connected' | 'error' | 'disconnected'

/** What nearly every part of the home screen asks for: the session, the scene, the roles. The rest lies with its parts. */
export class ChatScreenModel {
  // Status and session
  status: SocketStatus = 'idle'
  /** Of the current socket session, from the server's "hello". */
  sessionId = ''
  /** Follows from the scene; of the roles it only learns that there is none. */
  chatStatus: ChatStatus = 'initializing'
  isLoggedIn = false
  /** The visible scene came from the scene cache or was kept over a socket loss. */
  sceneCacheRestored = false
  /** The scene stays visible through a socket reconnect. */
  sceneRetainedOnReconnect = false
  /** During a role switch, the target role's cached scene is shown as a preview. */
  sceneSwitchPreview = false
  /** The role-switch cache read is in progress. */
  sceneSwitchCachePending = false
  /** The server has confirmed or pushed the scene of this session. */
  sceneConfirmed = false
  storyboard: Storyboard | null = null
  /** Address of a file on the phone. */
  backgroundImage = ''
  /** As the storyboard gives it. */
  backgroundMD5 = ''

  // Role list and switching
  /** In the order in which the panel shows them. */
  roleList: HomeRole[] = []
  currentRoleId: Id = ''
  switchTargetRoleId: Id = ''

  constructor() {
    // A snapshot: only a new one tells.
    makeAutoObservable(this, { storyboard: observableRef })
  }

  /** A cached scene is shown that the server hasn't confirmed: nothing can be sent yet. */
  get scenePreview() {
    return (
      this.sceneCacheRestored &&
      !this.sceneConfirmed &&
      !this.sceneSwitchPreview &&
      !this.sceneRetainedOnReconnect
    )
  }

  get currentRole() {
    return this.roleList.find(role => sameId(role.roleId, this.currentRoleId))
  }

  /** The collapsed panel's roles: the first three beside the current one. */
  get collapseRoleList() {
    return this.roleList.filter(role => !sameId(role.roleId, this.currentRoleId)).slice(0, 3)
  }

  /** The picture behind the overlays of a role switch and of a cold start. */
  get loadingRoleImageUrl() {
    const wanted = this.currentRoleId || this.switchTargetRoleId
    const role = this.roleList.find(one => sameId(one.roleId, wanted))
    return (
      role?.appImageUrl ||
      role?.characterTransparentImageUrl ||
      role?.visualClothingUrl ||
      role?.avatarImageUrl ||
      ''
    )
  }

  /** The role that the scene is about; empty while there is none. */
  get storyboardRoleId() {
    return String(this.storyboard?.data?.roleId ?? '')
  }

  /** What the role wears there; empty while the scene isn't hers. */
  get currentStoryboardClothId() {
    const isHers = this.currentRoleId !== '' && sameId(this.storyboardRoleId, this.currentRoleId)
    return isHers ? String(this.storyboard?.data?.cloth ?? '') : ''
  }

  /** The scene's caption. */
  get shortDesc() {
    return this.storyboard?.data?.shortDesc ?? ''
  }

  get description() {
    return this.storyboard?.data?.description ?? ''
  }

  /** When the scene ends, in milliseconds since the epoch; 0 when nobody knows. */
  get endTime() {
    return this.storyboard?.data?.endTime ?? 0
  }
}

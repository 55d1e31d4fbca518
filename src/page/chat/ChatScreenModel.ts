import { makeAutoObservable, observableRef } from 'mobx'
import { type Id, sameId } from '../../core/ids'
import type { ChatStatus } from './ChatConstants'
import type { HomeRole, Storyboard } from './frames'

export type SocketStatus = 'idle' | 'connecting' | 'connected' | 'error' | 'disconnected'

/** Where the scene on screen comes from. */
type SceneOrigin =
  | 'none'
  /** From the server, just now. */
  | 'live'
  /** From the phone, and the server has confirmed it. */
  | 'stored'
  /** It stays while the connection is lost. */
  | 'kept'
  /** The last scene of a role to which the user turns is looked for; the role before is still seen. */
  | 'sought'
  /** That scene, until the server's word on the role. */
  | 'bridge'
  /** From the phone, without a word from the server. */
  | 'preview'

/** What nearly every part of the home screen asks for: the session, the scene, the roles. The rest lies with its parts. */
export class ChatScreenModel {
  // Written by `socket/` and `login/`
  status: SocketStatus = 'idle'
  /** Of the current socket session, from the server's "hello". */
  sessionId = ''
  isLoggedIn = false

  // By `scene/`
  /** Of the roles it only learns that there is none. */
  chatStatus: ChatStatus = 'initializing'
  sceneOrigin: SceneOrigin = 'none'
  storyboard: Storyboard | null = null
  /** Address of a file on the phone. */
  backgroundImage = ''
  /** As the storyboard gives it. */
  backgroundMD5 = ''

  // By `roles/`
  /** In the order in which the panel shows them. */
  roleList: HomeRole[] = []
  currentRoleId: Id = ''
  /** The role that was chosen here last, by people or for them. She may not have come yet. */
  chosenRoleId: Id = ''

  constructor() {
    // Snapshots: only a new one tells.
    makeAutoObservable(this, { storyboard: observableRef, roleList: observableRef })
  }

  /** The phone holds the scene on screen itself: if a file of it is damaged, another one has to be asked for. */
  get sceneCacheRestored() {
    return ['stored', 'kept', 'bridge', 'preview'].includes(this.sceneOrigin)
  }

  /** Nothing can be said in it yet. */
  get scenePreview() {
    return this.sceneOrigin === 'preview'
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

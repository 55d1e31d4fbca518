import { type Id, sameId } from '../../../core/ids'
import { ChatStatus } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import { isExpired, type Storyboard } from '../frames'
import type { Handshake } from './Handshake'

/** The state of the home when a storyboard arrives. */
interface Situation {
  handshake: Pick<Handshake, 'mode' | 'ready' | 'roleCheck' | 'latest' | 'appliedReceipt'>
  model: Pick<ChatScreenModel, 'chatStatus' | 'currentRoleId' | 'storyboardRoleId' | 'sceneOrigin'>
  userId: Id | null
  /** Id of the last "ready_new". */
  sceneCheckId: string | null
  /** A scene has been shown since the app's start. */
  isStarted: boolean
  /** State of a role's first scene: awaited, or loading its media. */
  first: 'none' | 'awaited' | 'preparing'
}

type Verdict =
  | { next: 'drop'; why: string }
  /** Keeps the storyboard until the roles are known, and judges it again then. */
  | { next: 'park' }
  /** The pushed storyboard is invalid: requests one instead. */
  | { next: 'fallBack' }
  | { next: 'acknowledgeAgain' }
  /** The role has expired or is gone. */
  | { next: 'leaveRole'; status: typeof ChatStatus.ROLE_EXPIRED | typeof ChatStatus.NO_ROLE }
  /** Replaces the scene on screen once all media are loaded. */
  | { next: 'refresh' }
  /** Another role, or the first scene: the screen is covered until the media are loaded. */
  | { next: 'newScene' }
  | { next: 'prepareFirst' }
  /** The role is on screen: each medium is replaced as soon as it is loaded. */
  | { next: 'update' }

const drop = (why: string): Verdict => ({ next: 'drop', why })

/** Decides what to do with a storyboard. Every reason for ignoring one is in this file. */
export function judgeStoryboard(frame: Storyboard, situation: Situation): Verdict {
  const { handshake, model, userId } = situation
  const isPushed = !!frame.sceneReceipt
  const isForUs = Array.isArray(frame.roleList) && sameId(frame.sceneUserId, userId)
  const isOfCurrentRole = !!frame.data?.roleId && sameId(frame.data.roleId, model.currentRoleId)

  if (!isPushed && handshake.mode === 'push' && handshake.latest?.sceneReceipt)
    return drop('the server pushes by now')
  if (handshake.roleCheck === 'running' && !(isPushed && isForUs))
    return isOfCurrentRole ? { next: 'park' } : drop('of another role')
  if (isPushed && handshake.mode === 'waiting' && !handshake.ready) return { next: 'park' }
  return isPushed
    ? judgePushed(frame, situation, isForUs, isOfCurrentRole)
    : judgeRequested(situation, isOfCurrentRole)
}

function judgePushed(
  frame: Storyboard,
  situation: Situation,
  isForUs: boolean,
  isOfCurrentRole: boolean,
): Verdict {
  const { handshake, model, sceneCheckId, isStarted } = situation
  const { sceneReceipt, roleList = [] } = frame
  const roleId = frame.data?.roleId
  if (frame.sceneCheckId && frame.sceneCheckId !== sceneCheckId) return drop('answers an earlier question')
  if (!isForUs || !roleId) return { next: 'fallBack' }
  if (sceneReceipt === handshake.latest?.sceneReceipt)
    return sceneReceipt === handshake.appliedReceipt ? { next: 'acknowledgeAgain' } : drop('known already')

  const role = roleList.find(one => sameId(one.roleId, roleId))
  if (!role) return { next: 'leaveRole', status: ChatStatus.NO_ROLE }
  if (isExpired(role)) return { next: 'leaveRole', status: ChatStatus.ROLE_EXPIRED }

  const isOnScreen =
    isStarted && model.chatStatus === ChatStatus.CHATTING && sameId(model.storyboardRoleId, roleId)
  return isOfCurrentRole && (isOnScreen || model.sceneOrigin === 'bridge')
    ? { next: 'refresh' }
    : { next: 'newScene' }
}

function judgeRequested({ handshake, model, first }: Situation, isOfCurrentRole: boolean): Verdict {
  if (!isOfCurrentRole) return drop('of another role')
  if (model.sceneOrigin === 'bridge' && handshake.roleCheck === 'done') return { next: 'refresh' }
  if (model.chatStatus === ChatStatus.ROLE_EXPIRED) return drop('the role has expired')
  if (first === 'preparing') return drop('the first scene is being prepared')
  return first === 'awaited' ? { next: 'prepareFirst' } : { next: 'update' }
}

import type { Id } from '../../../core/ids'
import { UserCenter } from '../../../services/account/UserCenter'
import type { DraftPhoto } from '../turn/PhotoTurn'

/** An unsent message. */
export interface Draft {
  text: string
  photo?: DraftPhoto
}

const nameOf = (roleId: Id) => `ChatPage ${roleId}`

const waitingFor = (roleId: Id) => UserCenter.drafts.left(nameOf(roleId)) as Draft | undefined

/** Keeps a draft until its role is active again. A guest's is dropped. */
export function storeDraft(roleId: Id, { text, photo }: Draft) {
  if (!roleId || UserCenter.isNotLogin() || !(text || photo)) return
  const waiting = waitingFor(roleId)
  UserCenter.drafts.leave(nameOf(roleId), {
    text: [waiting?.text, text].filter(Boolean).join('\n'),
    photo: photo ?? waiting?.photo,
  })
}

/** Returns what was written to a role before another one became active. From then on it no longer waits. */
export function takeDraft(roleId: Id): Draft | undefined {
  const draft = UserCenter.isLogin() ? waitingFor(roleId) : undefined
  if (draft) UserCenter.drafts.leave(nameOf(roleId), undefined)
  return draft
}

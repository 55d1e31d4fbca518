import type { Id } from '../../../core/ids'
import { createLog } from '../../../core/log'
import { storage } from '../../../native/files/storage'
import { UserCenter } from '../../../services/account/UserCenter'

const log = createLog('lastActiveRole')
const keyOf = (userId: string) => `tolvi_last_active_role_${userId}` as const

/** Stores the role that the signed-in user talked to last; does nothing for a guest. */
export async function saveLastActiveRole(roleId: Id): Promise<void> {
  const userId = UserCenter.userId()
  if (!userId || !roleId) return
  await storage.setItem(keyOf(userId), String(roleId)).catch(error => log.warn('not saved', { error }))
}

export async function readLastActiveRole(): Promise<string | null> {
  const userId = UserCenter.userId()
  return userId ? storage.getItem(keyOf(userId)).catch(() => null) : null
}

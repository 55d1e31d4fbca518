import { storage } from '../../../../native/files/storage'
import type { RoleId } from '../../frames'

const keyOf = (userId: RoleId) => `outfit-interaction/tutorial/v1/${encodeURIComponent(userId)}`
/** Also what couldn't be stored. */
const seen = new Set<string>()

/** Whether this user knows how to touch a role. */
export async function hasSeenTutorial(userId: RoleId): Promise<boolean> {
  const key = keyOf(userId)
  const stored = seen.has(key) ? '1' : await storage.getItem(key).catch(() => null)
  if (stored === '1') seen.add(key)
  return stored === '1'
}

export async function markTutorialSeen(userId: RoleId): Promise<void> {
  const key = keyOf(userId)
  seen.add(key)
  await storage.setItem(key, '1').catch(() => {})
}

import type { Id } from '../../../../core/ids'
import { storage } from '../../../../native/files/storage'

const keyOf = (userId: Id) => `outfit-interaction/tutorial/v1/${encodeURIComponent(userId)}` as const
/** Keys of users who have seen the tutorial, including those that couldn't be stored. */
const seen = new Set<string>()

export async function hasSeenTutorial(userId: Id): Promise<boolean> {
  const key = keyOf(userId)
  const stored = seen.has(key) ? '1' : await storage.getItem(key).catch(() => null)
  if (stored === '1') seen.add(key)
  return stored === '1'
}

export async function markTutorialSeen(userId: Id): Promise<void> {
  const key = keyOf(userId)
  seen.add(key)
  await storage.setItem(key, '1').catch(() => {})
}

import { useEffect, useState } from 'react'
import { appEvents } from '../core/AppEvents'
import { useRetryOnReconnect } from './useRetryOnReconnect'

/**
 * Returns a key for a remote picture that changes when the phone is back online after a failure, or when somebody
 * refreshes the screen. Platforms don't repeat a failed download, but a new view starts one.
 */
export function useRetryKey(hasFailed: boolean): number {
  const [attempt, setAttempt] = useState(0)
  useRetryOnReconnect(hasFailed, () => setAttempt(last => last + 1))
  useEffect(() => {
    if (hasFailed) return appEvents.on('REFRESHED', () => setAttempt(last => last + 1))
  }, [hasFailed])
  return attempt
}

import { useEffect, useEffectEvent, useRef } from 'react'
import { onceOnlineAgain } from '../services/onceOnlineAgain'

/**
 * Calls `retry` once the phone is back online after a failure. A download that fails only afterwards, because it was
 * still using the old connection, gets one more attempt for each return.
 */
export function useOnlineAgain(hasFailed: boolean, retry: () => void): void {
  const isOwed = useRef(false)
  const again = useEffectEvent(() => {
    isOwed.current = !hasFailed
    if (hasFailed) retry()
  })
  useEffect(() => onceOnlineAgain(() => again()), [])
  useEffect(() => {
    if (hasFailed && isOwed.current) again()
  }, [hasFailed])
}

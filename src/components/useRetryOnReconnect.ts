import { useEffect, useEffectEvent, useRef } from 'react'
import { SECOND } from '../core/time'
import { onReconnect } from '../services/onReconnect'

/** A download over the old connection fails within this time after the return. */
const FAILS_WITHIN = 30 * SECOND

/**
 * Calls `retry` once the phone is back online after a failure. A download that fails only afterwards, because it was
 * still using the old connection, gets one more attempt for each return.
 */
export function useRetryOnReconnect(hasFailed: boolean, retry: () => void): void {
  const owedUntil = useRef(0)
  const again = useEffectEvent(() => {
    owedUntil.current = hasFailed ? 0 : Date.now() + FAILS_WITHIN
    if (hasFailed) retry()
  })
  useEffect(() => onReconnect(() => again()), [])
  useEffect(() => {
    if (hasFailed && Date.now() < owedUntil.current) again()
  }, [hasFailed])
}

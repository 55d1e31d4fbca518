import { useEffect, useState } from 'react'
import { Scope } from '../../core/Scope'

/**
 * Puts a button into a loading state for `length` milliseconds after each press, and ignores presses meanwhile. 0 turns
 * this off.
 */
export function useLoadingWindow(length: number) {
  const [isLoading, setLoading] = useState(false)
  useEffect(() => {
    if (!isLoading) return
    const scope = new Scope()
    scope.after(length, () => setLoading(false))
    return scope.end
  }, [isLoading, length])
  const start = () => {
    if (length > 0) setLoading(true)
  }
  return [isLoading, start] as const
}

import { useEffect, useState } from 'react'
import { Scope } from '../../core/Scope'

/** A button that is busy for some time after each press, and takes none meanwhile. A length of 0 turns that off. */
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

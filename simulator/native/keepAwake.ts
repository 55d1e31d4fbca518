import type { keepAwake as KeepAwake } from '../../src/native/keepAwake'

const reasons = new Set<object>()

export const isKeptAwake = () => reasons.size > 0

export const keepAwake: typeof KeepAwake = () => {
  const reason = {}
  reasons.add(reason)
  return () => void reasons.delete(reason)
}

import { vi } from 'vitest'

/** Brings back real timers and the original functions. */
export function restore() {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
}

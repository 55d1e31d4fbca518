import { vi } from 'vitest'

// Test files follow each other in one worker, which takes a quarter of the time that a worker each would take. Every
// file gets modules of its own, and finds nothing that the one before it left behind.
vi.useRealTimers()
vi.unstubAllGlobals()
vi.restoreAllMocks()
vi.resetModules()

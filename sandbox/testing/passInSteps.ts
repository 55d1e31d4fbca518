import { vi } from 'vitest'

/** Advances the fake timers in steps, at least one, so that requests can finish in between. */
export async function passInSteps(milliseconds: number, step: number) {
  let passed = 0
  do {
    await vi.advanceTimersByTimeAsync(step)
    for (let turn = 0; turn < 4; turn++) await new Promise(resolve => setImmediate(resolve))
    passed += step
  } while (passed < milliseconds)
}

import { createLog } from './log'

const log = createLog('background')

/** Fire and forget: logs a failure instead of losing it, and reports a mistake in the code. */
export function background(promise: Promise<unknown>, what: string): void {
  promise.catch(error => log.error(`${what} failed`, { error }))
}

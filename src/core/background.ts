import { createLog } from './log'

const log = createLog('background')

/** For work that nobody waits for: its failure is logged, not lost. */
export function background(promise: Promise<unknown>, what: string): void {
  promise.catch(error => log.error(`${what} failed`, { error }))
}

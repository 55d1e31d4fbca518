import { inTime } from '../../core/inTime'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { NoAnswer } from './ApiResponse'

/** Longest wait for the network, and for an answer; the screen is busy meanwhile. */
const PATIENCE = 5 * SECOND

/** Some phones report a lost line later than their requests fail, so the question is simply repeated. */
const REPEATS_EVERY = SECOND / 2

/**
 * Asks the server what became of a failed request, and waits for the network with it if the phone lost its line. What
 * was sent offline never left the phone: then a single attempt tells the user at once.
 *
 * @param failure the error of the request
 * @param longest time limit for each attempt
 */
export async function lookUp<Found>(
  failure: unknown,
  ask: () => Promise<Found>,
  longest = PATIENCE,
): Promise<Found> {
  const waitsUntil = failure instanceof NoAnswer && !failure.wasOffline ? Date.now() + PATIENCE : 0
  for (;;) {
    try {
      return await inTime(ask(), longest, () => new NoAnswer())
    } catch (error) {
      const isUnheard = error instanceof NoAnswer && error.isUnheard
      if (!isUnheard || Date.now() >= waitsUntil) throw error
    }
    await new Scope().pause(REPEATS_EVERY)
  }
}

import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { NoAnswer } from './ApiResponse'
import { ResponseCode } from './ResponseCode'

/** Longest wait for the network, and for a server that is still working; the screen is busy meanwhile. */
const MAX_WAIT = 5 * SECOND

const FIRST_PAUSE = SECOND / 2

/**
 * Asks the server what became of a failed request, and waits for the network with it if the phone lost its line. The
 * server may still be working on a request whose connection broke, so "not yet" isn't final for five seconds. What was
 * sent offline never left the phone: then a single attempt tells the user at once.
 *
 * @param failure the error of the request
 * @param ask resolves with a falsy value if the request isn't done. It has no time limit of its own: where answers are
 *   slow, each needs as long as that of the request
 */
export async function checkOutcome<Found>(failure: unknown, ask: () => Promise<Found>): Promise<Found> {
  const { loss, code } = failure instanceof NoAnswer ? failure : { loss: 'offline' }
  const waitsUntil = loss === 'offline' ? 0 : Date.now() + MAX_WAIT
  let mayComeLate = loss === 'cut' || code === ResponseCode.UNREADABLE
  // Longer each time, because all phones ask at once while the servers are down.
  for (let pause = FIRST_PAUSE; ; pause *= 2) {
    try {
      const found = await ask()
      if (found || !mayComeLate || Date.now() >= waitsUntil) return found
    } catch (error) {
      const isUnheard = error instanceof NoAnswer && error.isNetworkError
      if (!isUnheard || Date.now() >= waitsUntil) throw error
      // Some phones report a lost line later than their requests fail.
      mayComeLate = true
    }
    await new Scope().pause(Math.min(pause, waitsUntil - Date.now()))
  }
}

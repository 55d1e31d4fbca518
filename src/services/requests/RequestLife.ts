import { Scope } from '../../core/Scope'
import { network } from '../../native/network'
import { NoAnswer, RequestCancelled } from './ApiResponse'
import { willBeRepeated } from './repeated'

/**
 * The lifetime of a request: ends with its response, its caller's signal, its time-out or the phone's line, whichever
 * comes first. So once the phone is back online, a request sent before has either its response or failed.
 */
export class RequestLife {
  readonly #scope = new Scope()
  readonly #http = new AbortController()
  readonly #isRepeated = willBeRepeated()
  #stop!: (reason: Error) => void
  /** What the phone last reported since the request was sent. */
  isOffline?: boolean
  /** The time-out has ended the request. */
  isTooLong = false
  readonly #stopped = new Promise<never>((_, reject) => {
    this.#stop = reject
  })

  constructor(signal: AbortSignal | undefined) {
    // The handler also prevents an unhandled rejection if nothing is waiting.
    this.#stopped.catch(() => this.#http.abort())
    const cancel = () => this.#stop(new RequestCancelled())
    signal?.addEventListener('abort', cancel)
    this.#scope.own(() => signal?.removeEventListener('abort', cancel))
    if (signal?.aborted) cancel()
  }

  /** Aborts the HTTP transfer. */
  get signal(): AbortSignal {
    return this.#http.signal
  }

  /** Starts the time-out, and ends the request if the phone, online until then, reports that it is offline. */
  sent(timeout: number) {
    this.#scope.after(timeout, () => {
      this.isTooLong = true
      this.#stop(new Error('no reply in time'))
    })
    this.#scope.own(
      network.watch(({ isConnected }) => {
        if (this.isOffline === false && !isConnected)
          this.#stop(new NoAnswer(undefined, { wasCut: true, isRepeated: this.#isRepeated }))
        this.isOffline = !isConnected
      }),
    )
  }

  /** Settles like the promise, or rejects at once if the request ends before. */
  wait = <T>(promise: Promise<T>): Promise<T> => Promise.race([this.#stopped, promise])

  end = this.#scope.end
}

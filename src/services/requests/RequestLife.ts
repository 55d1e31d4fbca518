import { Scope } from '../../core/Scope'
import { RequestCancelled } from './ApiResponse'

/** How long a request lives: until its reply, its caller's signal or its time-out, whatever comes first. */
export class RequestLife {
  readonly #scope = new Scope()
  readonly #http = new AbortController()
  #stop!: (reason: Error) => void
  readonly #stopped = new Promise<never>((_, reject) => {
    this.#stop = reject
  })

  constructor(signal: AbortSignal | undefined) {
    // Nobody may be waiting when it stops.
    this.#stopped.catch(() => this.#http.abort())
    const cancel = () => this.#stop(new RequestCancelled())
    signal?.addEventListener('abort', cancel)
    this.#scope.own(() => signal?.removeEventListener('abort', cancel))
    if (signal?.aborted) cancel()
  }

  /** Ends the transfer itself. */
  get signal(): AbortSignal {
    return this.#http.signal
  }

  limit(milliseconds: number) {
    this.#scope.after(milliseconds, () => this.#stop(new Error('no reply in time')))
  }

  /** Passes a promise on; fails at once when the request is stopped meanwhile. */
  wait = <T>(promise: Promise<T>): Promise<T> => Promise.race([this.#stopped, promise])

  end = this.#scope.end
}

import { Scope } from '../../core/Scope'
import { RequestCancelled } from './ApiResponse'

/** The lifetime of a request: ends with its response, its caller's signal or its time-out, whichever comes first. */
export class RequestLife {
  readonly #scope = new Scope()
  readonly #http = new AbortController()
  #stop!: (reason: Error) => void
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

  limit(milliseconds: number) {
    this.#scope.after(milliseconds, () => this.#stop(new Error('no reply in time')))
  }

  /** Settles like the promise, or rejects at once if the request ends before. */
  wait = <T>(promise: Promise<T>): Promise<T> => Promise.race([this.#stopped, promise])

  end = this.#scope.end
}

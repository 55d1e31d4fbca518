import { Scope } from '../../core/Scope'
import { network } from '../../native/network'
import { type Loss, RequestCancelled } from './ApiResponse'

/**
 * The lifetime of a request: ends with its response, its caller's signal, its time-out or the phone's line, whichever
 * comes first. So once the phone is back online, a request sent before has either its response or failed.
 */
export class RequestLife {
  readonly #scope = new Scope()
  readonly #http = new AbortController()
  #stop!: (reason: Error) => void
  /** What the line has to do with it if the request fails now. */
  loss?: Loss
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
    this.loss = 'cut'
    this.#scope.after(timeout, () => {
      if (this.loss === 'cut') this.loss = undefined
      this.#stop(new Error('no reply in time'))
    })
    let wasConnected = false
    this.#scope.own(
      network.watch(({ isConnected }) => {
        if (wasConnected && !isConnected) this.#stop(new Error('the phone is offline'))
        else this.loss = isConnected ? 'cut' : 'offline'
        wasConnected = isConnected
      }),
    )
  }

  /** Settles like the promise, or rejects at once if the request ends before. */
  wait = <T>(promise: Promise<T>): Promise<T> => Promise.race([this.#stopped, promise])

  end = this.#scope.end
}

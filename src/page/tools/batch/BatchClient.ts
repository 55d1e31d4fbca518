import { Scope } from '../../../core/Scope'
import { MINUTE, SECOND } from '../../../core/time'
import { ApiClient } from '../../../services/requests/ApiClient'
import type { ApiResponse } from '../../../services/requests/ApiResponse'
import { asText } from './BatchLog'

/** In characters; longer bodies are cut in the log. */
const PREVIEW = 600
const TRIES = 3
const RETRY_DELAY = 2.5 * SECOND
const POLL_INTERVAL = 3 * SECOND
/** Time-out for generated pictures and cloned voices. */
const MAX_WAIT = 10 * MINUTE

/** Failures of moderation, which a retry can't change. */
const REFUSED_CONTENT = /敏感|拦截|违规|VIOLATED/i

/** The user stopped the batch. */
export class Stopped extends Error {
  readonly code = 'BATCH_CANCELLED'

  constructor() {
    super('已停止批量创建')
  }
}

export type Progress = (message: string, extra?: unknown) => void

/** Returns the error's own message. Unlike a toast it keeps the messages of native modules. */
export function messageOf(error: unknown): string {
  const { message, msg } = Object(error) as { message?: unknown; msg?: unknown }
  return asText(message || msg || error) || '未知错误'
}

function preview(value: unknown): string {
  const text = asText(value)
  return text.length > PREVIEW ? `${text.slice(0, PREVIEW)}…(共${text.length}字符)` : text
}

/**
 * Sends the requests of a batch, logs each step, and can be cancelled. Cancelling ends pauses and downloads at once; a
 * request in flight still completes, but no other follows.
 */
export class BatchClient {
  readonly #stop = new AbortController()
  readonly #progress: Progress
  /** Failures of requests that must not be retried, because the server might charge twice. */
  readonly #final = new WeakSet<object>()

  constructor(progress: Progress = () => {}) {
    this.#progress = progress
  }

  readonly signal = this.#stop.signal

  cancel = () => this.#stop.abort()

  get isStopped() {
    return this.signal.aborted
  }

  throwIfStopped() {
    if (this.isStopped) throw new Stopped()
  }

  /** Logs to the page and the batch log only: the app's log must not contain user content. */
  log(message: string, extra?: unknown) {
    this.#progress(message, extra)
  }

  // Like those of `ApiClient`, so that functions of the role editor accept a `BatchClient` in its place.

  query: typeof ApiClient.query = (path, body, options) =>
    this.#logged(path, body, () => ApiClient.query(path, body, options))

  /** A change may have taken effect although it failed, so it is never retried. */
  mutate: typeof ApiClient.mutate = (path, body, options) =>
    this.#logged(path, body, () => ApiClient.mutate<never>(path, body, options)).catch(failure => {
      this.#final.add(failure)
      throw failure
    })

  async #logged<Data>(path: string, body: unknown, send: () => Promise<ApiResponse<Data>>) {
    this.throwIfStopped()
    this.log(`→ ${path}`, preview(body))
    try {
      const reply = await send()
      this.log(`← ${path} code=${reply.code}`, preview(reply.data))
      return reply
    } catch (error) {
      this.log(`✗ ${path}`, messageOf(error))
      throw error instanceof Error ? error : new Error(messageOf(error))
    }
  }

  /** Retries a failed operation, except after a moderation failure or a request that may have taken effect. */
  async retry<Result>(label: string, run: () => Promise<Result>): Promise<Result> {
    for (let attempt = 1; ; attempt++) {
      this.throwIfStopped()
      try {
        return await run()
      } catch (error) {
        this.throwIfStopped()
        const words = messageOf(error)
        const isFinal = error instanceof Error && this.#final.has(error)
        if (isFinal || REFUSED_CONTENT.test(words) || attempt === TRIES) throw error
        this.log(`    ${label} 第 ${attempt} 次失败，${RETRY_DELAY}ms 后重试：${words}`)
        await this.pause(RETRY_DELAY)
      }
    }
  }

  /** Rejects at once when the batch is cancelled. */
  pause = (milliseconds: number): Promise<void> =>
    new Promise((resolve, reject) => {
      this.throwIfStopped()
      const life = new Scope()
      const stopped = () => {
        life.end()
        reject(new Stopped())
      }
      this.signal.addEventListener('abort', stopped)
      life.own(() => this.signal.removeEventListener('abort', stopped))
      life.after(milliseconds, () => {
        life.end()
        resolve()
      })
    })

  /** Polls until `ask` returns a value. Throws `lateWords` after `MAX_WAIT`, and any failure of `ask`. */
  async poll<Answer>(ask: () => Promise<Answer | undefined>, lateWords: string): Promise<Answer> {
    const started = Date.now()
    for (;;) {
      const answer = await ask()
      if (answer !== undefined) return answer
      if (Date.now() - started > MAX_WAIT) throw new Error(lateWords)
      await this.pause(POLL_INTERVAL)
    }
  }
}

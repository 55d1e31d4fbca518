import { Scope } from '../../../core/Scope'
import { MINUTE, SECOND } from '../../../core/time'
import { ApiClient } from '../../../services/requests/ApiClient'
import { asText } from './BatchLog'

/** Longer replies are cut in the log. */
const PREVIEW = 600
const TRIES = 3
const BEFORE_NEXT_TRY = 2.5 * SECOND
const BETWEEN_QUESTIONS = 3 * SECOND
/** Drawings and voices that take longer are given up. */
const PATIENCE = 10 * MINUTE

/** Requests that only ask; all others may have done their work although no answer came. */
const ASKING = /\/(query[^/]*|get[^/]*|appConfig|ttsVoiceList|list)$/
/** What was refused for its content is refused again. */
const REFUSED_CONTENT = /敏感|拦截|违规|VIOLATED/i

/** Somebody stopped the batch. */
export class Stopped extends Error {
  readonly code = 'BATCH_CANCELLED'

  constructor() {
    super('已停止批量创建')
  }
}

export type Progress = (message: string, extra?: unknown) => void

/** The failure's own message, also a native module's, which toasts replace. */
export function wordsOf(error: unknown): string {
  const { message, msg } = Object(error) as { message?: unknown; msg?: unknown }
  return asText(message || msg || error) || '未知错误'
}

function preview(value: unknown): string {
  const text = asText(value)
  return text.length > PREVIEW ? `${text.slice(0, PREVIEW)}…(共${text.length}字符)` : text
}

/**
 * The way of a batch to the servers: it tells every step, and can be stopped. A stop ends pauses and downloads at once;
 * a request that is under way runs to its end, and nothing follows it.
 */
export class Errand {
  readonly #stop = new AbortController()
  readonly #progress: Progress
  /** Failures after which nobody tries again: the servers might charge twice. */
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

  /** Goes to the page and into the batch's own file; the app's log holds no words of people. */
  tell(message: string, extra?: unknown) {
    this.#progress(message, extra)
  }

  /** As the request layer has it, so that what the editor asks can be asked here, too. */
  doPostRequest: typeof ApiClient.doPostRequest = async (path, body, ...more) => {
    this.throwIfStopped()
    this.tell(`→ ${path}`, preview(body))
    try {
      const reply = await ApiClient.doPostRequest<never>(path, body, ...more)
      this.tell(`← ${path} code=${reply.code}`, preview(reply.data))
      return reply
    } catch (error) {
      this.tell(`✗ ${path}`, wordsOf(error))
      const failure = error instanceof Error ? error : new Error(wordsOf(error))
      if (!ASKING.test(path)) this.#final.add(failure)
      throw failure
    }
  }

  /** Tries again what failed, unless it can't get better or might be done twice. */
  async repeated<Result>(label: string, run: () => Promise<Result>): Promise<Result> {
    for (let attempt = 1; ; attempt++) {
      this.throwIfStopped()
      try {
        return await run()
      } catch (error) {
        this.throwIfStopped()
        const words = wordsOf(error)
        const isFinal = error instanceof Error && this.#final.has(error)
        if (isFinal || REFUSED_CONTENT.test(words) || attempt === TRIES) throw error
        this.tell(`    ${label} 第 ${attempt} 次失败，${BEFORE_NEXT_TRY}ms 后重试：${words}`)
        await this.pause(BEFORE_NEXT_TRY)
      }
    }
  }

  /** Ends early when the batch is stopped. */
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

  /** Asks again and again until there is an answer; a question that fails ends it. */
  async until<Answer>(ask: () => Promise<Answer | undefined>, lateWords: string): Promise<Answer> {
    const started = Date.now()
    for (;;) {
      const answer = await ask()
      if (answer !== undefined) return answer
      if (Date.now() - started > PATIENCE) throw new Error(lateWords)
      await this.pause(BETWEEN_QUESTIONS)
    }
  }
}

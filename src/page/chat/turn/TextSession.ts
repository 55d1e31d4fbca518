import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import type { ChatScreenModel } from '../ChatScreenModel'

/** The server greets within moments, or something is wrong. */
const GREETING_TIMEOUT = 5 * SECOND

export interface TextSessionHost {
  readonly model: Pick<ChatScreenModel, 'sessionId'>
  /** Asks the server to stop speaking and to begin a new session. False when it can't be told. */
  sendAbort(): boolean
}

/**
 * The chat session as text needs it. The server begins one with each "hello"; a message that comes while it still
 * works for another one needs a new session.
 */
export class TextSession {
  readonly #host: TextSessionHost
  #greeting?: { leaving: string; settle(hasCome: boolean): void }

  /** The server has greeted, and wasn't asked to begin anew since. */
  isReady = false
  /** The server may still have something to say to an earlier message. */
  isBusy = false

  constructor(host: TextSessionHost) {
    this.#host = host
  }

  get isWaiting() {
    return this.#greeting !== undefined
  }

  /** True as soon as the server has greeted; false when it doesn't. */
  async ready(): Promise<boolean> {
    return this.isReady || this.#nextGreeting('')
  }

  /** Leaves the session. True once the server has begun the next one. */
  async renew(): Promise<boolean> {
    const greeting = this.#nextGreeting(this.#host.model.sessionId)
    if (!this.#host.sendAbort()) this.#greeting?.settle(false)
    return greeting
  }

  greeted(sessionId: string) {
    this.isReady = sessionId !== ''
    this.isBusy = false
    if (this.isReady && sessionId !== this.#greeting?.leaving) this.#greeting?.settle(true)
  }

  lost() {
    this.isReady = false
    this.isBusy = false
    this.stopWaiting()
  }

  stopWaiting() {
    this.#greeting?.settle(false)
  }

  #nextGreeting(leaving: string): Promise<boolean> {
    this.stopWaiting()
    const scope = new Scope()
    return new Promise(resolve => {
      const settle = (hasCome: boolean) => {
        scope.end()
        this.#greeting = undefined
        resolve(hasCome)
      }
      this.#greeting = { leaving, settle }
      scope.after(GREETING_TIMEOUT, () => settle(false))
    })
  }
}

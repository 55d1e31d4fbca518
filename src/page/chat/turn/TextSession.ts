import { makeObservable, observable, runInAction } from 'mobx'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { WsButtonType } from '../ChatConstants'
import type { ChatVM } from '../ChatVM'

/** Time-out for the server's "hello". */
const GREETING_TIMEOUT = 5 * SECOND
/** After an "emoji" frame a reply begins within this time, or not at all. */
const FACE_TIMEOUT = 5 * SECOND

/**
 * The chat session as messages need it. The server begins one with each "hello". While it still speaks or works on an
 * earlier message, the next message needs a new session.
 */
export class TextSession {
  readonly #chat
  #greeting?: { leaving: string; settle(hasCome: boolean): void; coming: Promise<boolean> }

  /** silent: no "hello" yet on this connection. left: "abort" was sent, and the next "hello" is awaited. */
  #state: 'silent' | 'greeted' | 'left' = 'silent'
  #isReplyDue = false
  /** The reply that is due answers speech, which the user can't send again. */
  owesSpeech = false
  /** `performance.now()` until which a change of the role's expression may announce a reply. */
  #mayBeginUntil = 0

  constructor(chat: Pick<ChatVM, 'model' | 'socket' | 'suggestions' | 'voice'>) {
    this.#chat = chat
    makeObservable(this, { owesSpeech: observable })
  }

  get isWaiting() {
    return this.#greeting !== undefined
  }

  /** A reply to an earlier message, or one on the role's own initiative, may still arrive. */
  get isBusy() {
    return this.#isReplyDue || performance.now() < this.#mayBeginUntil
  }

  /** Speech can be sent after the first "hello", even between "abort" and the next one: the socket keeps the order. */
  get canHear() {
    return this.#state !== 'silent'
  }

  /** Resolves with true after the server's "hello", with false if none arrives. */
  async ready(): Promise<boolean> {
    return this.#state === 'greeted' || (this.#greeting?.coming ?? this.#nextGreeting(''))
  }

  /** Interrupts the role and waits until the server listens. Resolves with false if it doesn't. */
  async interruptAndWait(): Promise<boolean> {
    const { voice, model } = this.#chat
    if (!(await this.ready())) return false
    if (!(await voice.isRemoteAudioPlaying()) && !this.isBusy) return true
    voice.interruptAudioPlayback()
    const greeting = this.#nextGreeting(model.sessionId)
    if (!this.sendAbort()) this.stopWaiting()
    return greeting
  }

  /**
   * Silences the previous role, including a reply that is still due. With `mayAnswer` a due reply isn't aborted: the
   * user may already have spoken to the next role.
   */
  async stopSpeaking({ mayAnswer = false } = {}): Promise<void> {
    const { voice, model } = this.#chat
    const { sessionId } = model
    // A second abort would end the next session in the middle of its first words.
    if (this.#state === 'left') return
    const isHeard = (this.isBusy && !mayAnswer) || (await voice.isRemoteAudioPlaying())
    if (!isHeard || model.sessionId !== sessionId) return
    voice.interruptAudioPlayback()
    this.sendAbort()
  }

  /** Ends the session: the server stops speaking and begins a new one. */
  sendAbort(): boolean {
    const { suggestions, voice, socket, model } = this.#chat
    suggestions.setWaiting(false)
    voice.discardBufferedAudio()
    this.#state = 'left'
    this.replyIsOver()
    return socket.sendJson({ type: 'abort', reason: 'button_long_press', session_id: model.sessionId })
  }

  /** Announces a message, and the chat model that should answer it. */
  sendListenState(chat_model_id?: string, button_type: WsButtonType = WsButtonType.Conversation): boolean {
    const { sessionId: session_id } = this.#chat.model
    return this.#chat.socket.sendJson({
      ...{ session_id, type: 'listen', state: 'start', button_type },
      ...(chat_model_id && { chat_model_id }),
    })
  }

  /** The server answers: until the reply is over, this session accepts no other message. */
  expectReply({ toSpeech = false } = {}) {
    this.#isReplyDue = true
    runInAction(() => (this.owesSpeech = toSpeech))
  }

  /** A reply usually follows a change of the role's expression. */
  faceChanged() {
    this.#mayBeginUntil = performance.now() + FACE_TIMEOUT
  }

  replyIsOver() {
    this.#isReplyDue = false
    runInAction(() => (this.owesSpeech = false))
    this.#mayBeginUntil = 0
  }

  greeted(sessionId: string) {
    // Speech that followed the abort is answered in the new session.
    const isSpeechDue = this.#state === 'left' && this.owesSpeech
    this.#state = sessionId ? 'greeted' : 'silent'
    if (!isSpeechDue) this.replyIsOver()
    if (sessionId && sessionId !== this.#greeting?.leaving) this.#greeting?.settle(true)
  }

  stopWaiting() {
    this.#greeting?.settle(false)
  }

  disconnected() {
    this.#state = 'silent'
    this.replyIsOver()
    this.stopWaiting()
  }

  /**
   * No "hello" followed the abort: the session continues, and the next message aborts it again. Reconnects if nothing
   * at all has arrived since.
   */
  #staysAfterAll(askedAt: number) {
    if (this.#state !== 'left') return
    this.#state = 'greeted'
    this.expectReply()
    if (this.#chat.socket.watchdog.lastFrameAt < askedAt) this.#chat.socket.connect()
  }

  #nextGreeting(leaving: string): Promise<boolean> {
    this.stopWaiting()
    const scope = new Scope()
    const askedAt = Date.now()
    let resolve = (_hasCome: boolean) => {}
    // React Native's promises have no `withResolvers`.
    const coming = new Promise<boolean>(tell => {
      resolve = tell
    })
    const settle = (hasCome: boolean) => {
      scope.end()
      this.#greeting = undefined
      resolve(hasCome)
    }
    this.#greeting = { leaving, settle, coming }
    scope.after(GREETING_TIMEOUT, () => {
      this.#staysAfterAll(askedAt)
      settle(false)
    })
    return coming
  }
}

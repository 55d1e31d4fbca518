import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { WsButtonType } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ReplySuggestions } from '../composer/suggestions/ReplySuggestions'
import type { ChatSocket } from '../socket/ChatSocket'
import type { ReplyPlayback } from '../voice/ReplyPlayback'

/** The server greets within moments, or something is wrong. */
const GREETING_TIMEOUT = 5 * SECOND
/** Who makes a face speaks within moments, or not at all. */
const FACE_TIMEOUT = 5 * SECOND

/** What this part may ask of the home store. */
interface TextSessionHost {
  readonly model: ChatScreenModel
  readonly socket: Pick<ChatSocket, 'sendJson' | 'watchdog' | 'connect'>
  readonly suggestions: Pick<ReplySuggestions, 'setWaiting'>
  readonly voice: Pick<
    ReplyPlayback,
    'isRemoteAudioPlaying' | 'interruptAudioPlayback' | 'discardBufferedAudio'
  >
}

/**
 * The chat session as messages need it. The server begins one with each "hello"; a message that comes while it still
 * speaks or works for another one needs a new session.
 */
export class TextSession {
  readonly #chat: TextSessionHost
  #greeting?: { leaving: string; settle(hasCome: boolean): void; coming: Promise<boolean> }

  /** silent: no greeting yet on this connection. left: the server was asked to begin anew. */
  #state: 'silent' | 'greeted' | 'left' = 'silent'
  #isReplyDue = false
  /** Until then the role's face may announce a reply. */
  #mayBeginUntil = 0

  constructor(chat: TextSessionHost) {
    this.#chat = chat
  }

  get isWaiting() {
    return this.#greeting !== undefined
  }

  /** The server may still have something to say to an earlier message, or by itself. */
  get isBusy() {
    return this.#isReplyDue || performance.now() < this.#mayBeginUntil
  }

  /** Speech is heard, also before the server has begun anew: it follows on the same line. */
  get canHear() {
    return this.#state !== 'silent'
  }

  /** True as soon as the server has greeted; false when it doesn't. */
  async ready(): Promise<boolean> {
    return this.#state === 'greeted' || (this.#greeting?.coming ?? this.#nextGreeting(''))
  }

  /** Makes the role stop speaking, and the server listen. False when it doesn't. */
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
   * The role that is left stops speaking. An answer that it still owes isn't heard either, unless `mayAnswer`: the
   * user may have spoken to the next role already.
   */
  async stopSpeaking({ mayAnswer = false } = {}): Promise<void> {
    const { voice, model } = this.#chat
    const { sessionId } = model
    // A second new session would come over the first words in the next one.
    if (this.#state === 'left') return
    const isHeard = (this.isBusy && !mayAnswer) || (await voice.isRemoteAudioPlaying())
    if (!isHeard || model.sessionId !== sessionId) return
    voice.interruptAudioPlayback()
    this.sendAbort()
  }

  /** The server stops speaking, and begins a new session. */
  sendAbort(): boolean {
    const { suggestions, voice, socket, model } = this.#chat
    suggestions.setWaiting(false)
    voice.discardBufferedAudio()
    this.#state = 'left'
    return socket.sendJson({ type: 'abort', reason: 'button_long_press', session_id: model.sessionId })
  }

  /** The server listens to what comes next, and lets the model answer that the user has chosen. */
  sendListenState(chat_model_id?: string, button_type: WsButtonType = WsButtonType.Conversation): boolean {
    const { sessionId: session_id } = this.#chat.model
    return this.#chat.socket.sendJson({
      ...{ session_id, type: 'listen', state: 'start', button_type },
      ...(chat_model_id && { chat_model_id }),
    })
  }

  /** The server has the user's words, or speaks: in this session it hears nothing else until it is done. */
  expectReply() {
    this.#isReplyDue = true
  }

  /** Her face has changed: mostly she speaks next. */
  faceChanged() {
    this.#mayBeginUntil = performance.now() + FACE_TIMEOUT
  }

  replyIsOver() {
    this.#isReplyDue = false
    this.#mayBeginUntil = 0
  }

  greeted(sessionId: string) {
    this.#state = sessionId ? 'greeted' : 'silent'
    this.replyIsOver()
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

  /** A server that was asked to begin anew, and didn't, is asked again by the next message. Over a dead line nobody is. */
  #staysAfterAll(askedAt: number) {
    if (this.#state !== 'left') return
    this.#state = 'greeted'
    this.expectReply()
    if (this.#chat.socket.watchdog.heardAt < askedAt) this.#chat.socket.connect()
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

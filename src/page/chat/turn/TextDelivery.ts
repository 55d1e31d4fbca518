import { LatestTask, type Wait } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import type { WsButtonType } from '../ChatConstants'
import type { ChatVM } from '../ChatVM'
import type { SaidBy } from './reportChatSendDispatched'
import { firstFrame, laterFrame, type TextReply } from './TextReply'
import { checkChatToken } from './tokenExpiryCheck'

const log = createLog('TextDelivery')

export interface SendOptions {
  /**
   * For words that weren't typed: a suggestion, speech, or a touch. The draft stays in the input, and these words are
   * never put there.
   */
  preserveDraft?: boolean
  /** How the message was entered; typed if omitted. */
  by?: SaidBy
  buttonType?: WsButtonType
  /** Asked again after every wait; false cancels the message silently. */
  canSend?(): boolean
  /** Called after "listen" was sent, right before the message itself. */
  onBeforeSend?(): void
}

/** refused: the session may not chat, which was shown to the user. withdrawn: `canSend` returned false. */
export type Outcome = 'sent' | 'unreachable' | 'refused' | 'withdrawn'

/** Sends a message once the server listens. One at a time: a newer message cancels the one before. */
export class TextDelivery {
  readonly #chat
  readonly #sending = new LatestTask()

  constructor(chat: Pick<ChatVM, 'model' | 'clips' | 'roles' | 'session' | 'socket'>) {
    this.#chat = chat
  }

  cancel = this.#sending.cancel

  /** `tell` receives the outcome, unless the message was cancelled. */
  async run(reply: TextReply, options: SendOptions, tell: (outcome: Outcome) => void): Promise<void> {
    await this.#sending.run(
      (_signal, wait) => this.#prepare(reply, options, wait).catch(error => this.#stumble(error, wait)),
      outcome => tell(outcome === 'sent' && !this.send(reply, options) ? 'unreachable' : outcome),
    )
  }

  /**
   * An unexpected error counts as "unreachable", so that the text is kept for a retry. Stays silent if the message was
   * cancelled.
   */
  async #stumble(error: unknown, wait: Wait): Promise<Outcome> {
    await wait(undefined)
    log.error('the message did not go out', { error })
    return 'unreachable'
  }

  /** Waits until the server listens. Resolves with "sent" if the message can go out now. */
  async #prepare(reply: TextReply, { canSend = () => true }: SendOptions, wait: Wait): Promise<Outcome> {
    const { socket, session, clips, roles } = this.#chat
    // `SendEntry` checks the session before the first attempt.
    if (reply.attempt > 1 && !(await wait(checkChatToken()))) return 'refused'
    if (!socket.isConnected || !(await wait(session.ready()))) return 'unreachable'
    await wait(roles.switching.untilConfirmed())
    if (!canSend()) return 'withdrawn'
    clips.setIsCalmMode(false)
    // A retry refers to a message of the current session, which an abort would end.
    if (!reply.isRepeat && !(await wait(session.interruptAndWait()))) return 'unreachable'
    return canSend() ? 'sent' : 'withdrawn'
  }

  /** Sends the frames without waiting. False if that fails. */
  send(reply: TextReply, { onBeforeSend }: SendOptions = {}): boolean {
    const { model, socket, session } = this.#chat
    if (reply.isRepeat) return socket.sendJson(laterFrame(reply, model.sessionId, 'again'))
    if (!session.sendListenState(reply.modelId, reply.buttonType)) return false
    onBeforeSend?.()
    return socket.sendJson(firstFrame(reply, model.sessionId))
  }
}

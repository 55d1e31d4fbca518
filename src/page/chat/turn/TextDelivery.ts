import { Latest, type Wait } from '../../../core/Latest'
import { createLog } from '../../../core/log'
import type { WsButtonType } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { Clips } from '../clips/Clips'
import type { RoleSwitch } from '../roles/RoleSwitch'
import type { ChatSocket } from '../socket/ChatSocket'
import type { SaidBy } from './reportChatSendDispatched'
import { firstFrame, laterFrame, type TextReply } from './TextReply'
import type { TextSession } from './TextSession'
import { checkChatToken } from './tokenExpiryCheck'

const log = createLog('TextDelivery')

/** What this part may ask of the home store. */
export interface TextDeliveryHost {
  readonly model: ChatScreenModel
  readonly socket: Pick<ChatSocket, 'isConnected' | 'sendJson'>
  readonly session: Pick<TextSession, 'ready' | 'interruptAndWait' | 'sendListenState'>
  readonly clips: Pick<Clips, 'setIsCalmMode'>
  readonly roles: { readonly switching: Pick<RoleSwitch, 'untilNamed'> }
}

export interface SendOptions {
  /**
   * Nobody typed these words: they were suggested, spoken, or stand for a touch. What is in the input stays, and they
   * never land there.
   */
  preserveDraft?: boolean
  /** How the user said them; written if nothing else. */
  by?: SaidBy
  /** In whose name; else as the user has chosen for what they write. */
  buttonType?: WsButtonType
  /** Asked again after every wait; a no withdraws the message without a word. */
  canSend?(): boolean
  /** The server listens, and hears the message next. */
  onBeforeSend?(): void
}

/** refused: the user's session doesn't allow it, and they know why. withdrawn: nobody wants it sent any more. */
export type Outcome = 'sent' | 'unreachable' | 'refused' | 'withdrawn'

/** A message's way to the server, which has to listen first. One at a time: a newer one takes its place. */
export class TextDelivery {
  readonly #chat: TextDeliveryHost
  readonly #sending = new Latest()

  constructor(chat: TextDeliveryHost) {
    this.#chat = chat
  }

  cancel = this.#sending.cancel

  /** `tell` learns what came of it, unless it was cancelled. */
  async run(reply: TextReply, options: SendOptions, tell: (outcome: Outcome) => void): Promise<void> {
    await this.#sending.run(
      (_signal, wait) => this.#prepare(reply, options, wait).catch(error => this.#stumble(error, wait)),
      outcome => tell(outcome === 'sent' && !this.send(reply, options) ? 'unreachable' : outcome),
    )
  }

  /** Whatever goes wrong on the way, the text isn't lost. */
  async #stumble(error: unknown, wait: Wait): Promise<Outcome> {
    await wait(undefined)
    log.error('the message did not go out', { error })
    return 'unreachable'
  }

  /** Ends when the message can be sent, or can't. */
  async #prepare(reply: TextReply, { canSend = () => true }: SendOptions, wait: Wait): Promise<Outcome> {
    const { model, socket, session, clips, roles } = this.#chat
    // The first attempt was checked before it came here.
    if (reply.attempt > 1 && !(await wait(checkChatToken(model)))) return 'refused'
    if (!socket.isConnected || !(await wait(session.ready()))) return 'unreachable'
    await wait(roles.switching.untilNamed())
    if (!canSend()) return 'withdrawn'
    clips.setIsCalmMode(false)
    // A repeated message is still the server's business in this session.
    if (!reply.isRepeat && !(await wait(session.interruptAndWait()))) return 'unreachable'
    return canSend() ? 'sent' : 'withdrawn'
  }

  /** To a server that listens. False when it didn't go out. */
  send(reply: TextReply, { onBeforeSend }: SendOptions = {}): boolean {
    const { model, socket, session } = this.#chat
    if (reply.isRepeat) return socket.sendJson(laterFrame(reply, model.sessionId, 'again'))
    if (!session.sendListenState(reply.modelId, reply.buttonType)) return false
    onBeforeSend?.()
    return socket.sendJson(firstFrame(reply, model.sessionId))
  }
}

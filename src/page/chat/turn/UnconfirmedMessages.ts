import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import type { ChatVM } from '../ChatVM'
import type { DeviceTextStatusFrame, TextState } from '../frames'
import { isAbout, type TextReply } from './TextReply'

/** Time-out for the server's answer to a question about a text. Photos are looked up by a request, which has its own. */
const STATUS_TIMEOUT = 5 * SECOND
const POLL_INTERVAL = 2 * SECOND
const TAKEN: readonly (TextState | undefined)[] = ['processing', 'started', 'succeeded']

/** A photo that was sent on the current connection. */
const isUnderWay = ({ photo, stage }: TextReply) => photo !== undefined && stage === 'sent'

/** If the server doesn't tell, what the role has said since counts as the answer. */
const isUnanswered = ({ hasBegun }: TextReply) => !hasBegun

/** On the connection on which it was sent the server refuses a message without being asked, or shows a notice. */
const isProbablyAnswered = ({ stage, hasBegun }: TextReply) => stage === 'sent' && hasBegun

/**
 * Messages that were in doubt when the user went on: the server hadn't confirmed them yet. The server is asked about
 * each; one that it hasn't taken goes back into the input. While offline they wait for the next connection.
 */
export class UnconfirmedMessages {
  readonly #chat
  /** In the order in which they were sent. */
  #replies: TextReply[] = []
  /** Time-out for the server's answers about these messages. */
  readonly #doubt = new Scope()

  constructor(chat: Pick<ChatVM, 'photoTurn' | 'socket' | 'turn'>) {
    this.#chat = chat
  }

  get messages(): readonly TextReply[] {
    return this.#replies
  }

  askAbout(...replies: TextReply[]) {
    this.#replies.push(...replies)
    this.#ask()
  }

  #ask(isAnswered = isProbablyAnswered) {
    const isAnswerDue = this.#replies.map(
      reply => !isUnderWay(reply) && (isAnswered(reply) || this.#chat.turn.requestState(reply)),
    )
    if (!isAnswerDue.includes(true)) return
    this.#doubt.clear()
    this.#wait(Date.now())
  }

  /**
   * If nothing at all has arrived since the question, the connection is dead: waits on, and asks again after the
   * reconnect.
   */
  #wait(askedAt: number) {
    this.#doubt.after(STATUS_TIMEOUT, () =>
      this.#chat.socket.watchdog.lastFrameAt > askedAt
        ? this.#restore(this.#take(({ photo }) => !photo).filter(isUnanswered))
        : this.#wait(askedAt),
    )
  }

  onStatus(frame: DeviceTextStatusFrame) {
    const reply = this.#replies.find(one => isAbout(frame, one))
    if (!reply) return
    this.removeOrRestore(reply, frame.state === 'unavailable' ? undefined : TAKEN.includes(frame.state))
  }

  /** @param isTaken whether the server has the message; undefined if it can't tell yet */
  removeOrRestore(reply: TextReply, isTaken: boolean | undefined) {
    if (!this.#replies.includes(reply)) return
    if (isTaken === undefined) {
      this.#doubt.after(POLL_INTERVAL, () => this.#chat.turn.requestState(reply))
      return
    }
    const isInTheWay = reply.photo !== undefined && this.#chat.photoTurn.selectedChatPhoto !== null
    if (!isTaken && isInTheWay) {
      // Photo and words wait together until no other photo is beside the input.
      this.#doubt.after(POLL_INTERVAL, () => this.removeOrRestore(reply, false))
      return
    }
    const replies = this.#take(one => one === reply)
    if (!isTaken) this.#restore(replies)
  }

  /**
   * The server has begun a new session, or understood later speech. A socket delivers in order, so photos sent before
   * have arrived. What couldn't be asked about while offline is asked about now.
   */
  serverMovedOn() {
    this.#take(isUnderWay)
    this.#ask()
  }

  /** The server has shown the user a notice, which may refuse a text that seemed to be answered: asks about it. */
  noticeShown() {
    this.#ask(() => false)
  }

  /** Photos under way may be lost. They wait for the next connection, like texts. */
  disconnected() {
    this.#doubt.clear()
    for (const reply of this.#replies) reply.stage = 'failed'
  }

  /** The user has sent the same words again: the earlier message is dropped. */
  saidAgain(words: string) {
    this.#take(reply => reply.value === words && !reply.photo)
  }

  /** Puts all messages back into the input without waiting for the server. */
  returnToInput() {
    this.#restore(this.#take().filter(isUnanswered))
  }

  #restore(replies: TextReply[]) {
    for (const reply of replies.reverse()) this.#chat.turn.returnToInput(reply)
  }

  #take(isTaken = (_reply: TextReply) => true): TextReply[] {
    const taken = this.#replies.filter(isTaken)
    this.#replies = this.#replies.filter(reply => !taken.includes(reply))
    if (!this.#replies.length) this.#doubt.clear()
    return taken
  }

  drop() {
    this.#take()
  }
}

import { makeAutoObservable, runInAction } from 'mobx'
import { ProductAnalytics } from '../../../analytics/ProductAnalytics'
import { Latest, type Wait } from '../../../core/Latest'
import { createLog, shortId } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { uuid } from '../../../native/uuid'
import { toast } from '../../../services/Toast'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { Clips } from '../clips/Clips'
import type { Composer } from '../composer/Composer'
import type { DeviceTextStatusFrame, ReplyFrame, TtsFrame } from '../frames'
import type { ChatModelVM } from '../models/ChatModelVM'
import type { Round } from '../round/Round'
import type { ChatSocket } from '../socket/ChatSocket'
import type { ReplySuggestions } from '../suggestions/ReplySuggestions'
import { AutoResetFlag } from './AutoResetFlag'
import { type ContentType, reportChatSendDispatched } from './reportChatSendDispatched'
import { SavedAnswer } from './SavedAnswer'
import { firstFrame, laterFrame, type TextReply } from './TextReply'
import type { TextSession } from './TextSession'
import { checkChatToken } from './tokenExpiryCheck'

const log = createLog('TextTurn')

const ANSWER_TIMEOUT = 30 * SECOND
const ASK_EVERY = 2 * SECOND
/** For what has no deadline of its own. */
const LONGEST_THINKING = 15 * SECOND

/** What this part may ask of the home store. */
export interface TextTurnHost {
  readonly model: ChatScreenModel
  readonly socket: Pick<ChatSocket, 'isConnected' | 'sendJson'>
  readonly session: Pick<
    TextSession,
    'isBusy' | 'isWaiting' | 'ready' | 'makeRoom' | 'sendListenState' | 'stopWaiting'
  >
  readonly round: Pick<Round, 'showUserWords' | 'showSavedReply' | 'takeBack'>
  readonly composer: Pick<Composer, 'giveBack'>
  readonly suggestions: Pick<ReplySuggestions, 'setWaiting' | 'invalidate'>
  readonly clips: Pick<Clips, 'setIsCalmMode'>
  readonly trial: { reqRemainDialogCount(): void }
  readonly chatModelVM: Pick<ChatModelVM, 'listenModelId'>
}

export interface SendOptions {
  /** Asked again after every wait; a no withdraws the message without a word. */
  canSend?(): boolean
  /** The server listens, and hears the message next. */
  onBeforeSend?(): void
}

type Readiness = 'ready' | 'unreachable' | 'refused' | 'withdrawn'

/** An attempt before anything has come of it. */
const FRESH = {
  stage: 'preparing',
  isKnown: false,
  deadline: 0,
  hasBegun: false,
  isAnswering: false,
  isAsked: false,
} as const

/**
 * One message's life: sent, acknowledged, retried, answered or given back. From the moment a text comes here it is
 * under way, or shown with a retry, or back in the input; never two of them, and never none.
 */
export class TextTurn {
  readonly #chat: TextTurnHost
  readonly #sending = new Latest()
  readonly #thinking: AutoResetFlag
  readonly #savedAnswer: SavedAnswer
  #reply?: TextReply
  /** The deadline and the questions of the current reply. */
  #timers = new Scope()

  constructor(chat: TextTurnHost) {
    this.#chat = chat
    this.#thinking = new AutoResetFlag(isThinking => {
      chat.model.isAiThinking = isThinking
    }, LONGEST_THINKING)
    this.#savedAnswer = new SavedAnswer(text => {
      this.#rest()
      chat.round.showSavedReply(text)
    })
    makeAutoObservable(this, { isPreparing: false }, { autoBind: true })
  }

  /** A message waits for the server to listen. */
  get isPreparing() {
    return this.#reply?.stage === 'preparing' || this.#chat.session.isWaiting
  }

  // To the server

  /** Takes over a text that has passed all checks. False when it didn't go out. */
  async sendDeviceText(text: string, options: SendOptions = {}): Promise<boolean> {
    // Said once more by hand: no need to give it back.
    if (this.#reply?.value !== text) this.clearTextReply()
    return this.#deliver(
      {
        id: uuid(),
        attempt: 1,
        value: text,
        buttonType: this.#chat.model.buttonType,
        modelId: this.#chat.chatModelVM.listenModelId(),
        isRepeat: false,
        ...FRESH,
      },
      (reply, wait) => this.#prepare(reply, options, wait),
      options.onBeforeSend,
    )
  }

  /** The retry of the failure row. */
  async retrySendText(): Promise<boolean> {
    const failed = this.#reply
    if (failed?.stage !== 'failed') return false
    if (!this.#chat.socket.isConnected) {
      toast(t('roleMoment.redo.error.request_failed'))
      return false
    }
    return this.#deliver(
      { ...failed, ...FRESH, attempt: failed.attempt + 1, isRepeat: failed.isKnown },
      async (reply, wait) =>
        (await wait(checkChatToken(this.#chat.model))) ? this.#prepare(reply, {}, wait) : 'refused',
    )
  }

  async #deliver(
    reply: TextReply,
    prepare: (reply: TextReply, wait: Wait) => Promise<Readiness>,
    onBeforeSend?: () => void,
  ): Promise<boolean> {
    this.#drop()
    this.#reply = reply
    this.#chat.round.showUserWords(reply.value)
    this.#thinking.set(true)
    await this.#sending.run(
      (_signal, wait) => prepare(reply, wait).catch(error => this.#stumble(error, wait)),
      readiness => {
        if (readiness === 'withdrawn') this.#withdraw()
        else if (readiness === 'refused') this.#fail(reply)
        else if (readiness === 'unreachable' || !this.#send(reply, onBeforeSend)) this.#unreachable(reply)
      },
    )
    return reply.stage === 'sent'
  }

  /** Whatever goes wrong on the way, the text isn't lost. */
  async #stumble(error: unknown, wait: Wait): Promise<Readiness> {
    await wait(undefined)
    log.error('the message did not go out', { error })
    return 'unreachable'
  }

  async #prepare(reply: TextReply, { canSend = () => true }: SendOptions, wait: Wait): Promise<Readiness> {
    const { socket, session, clips } = this.#chat
    if (!socket.isConnected || !(await wait(session.ready()))) return 'unreachable'
    if (!canSend()) return 'withdrawn'
    clips.setIsCalmMode(false)
    // A repeated message is still the server's business in this session.
    if (!reply.isRepeat && !(await wait(session.makeRoom()))) return 'unreachable'
    return canSend() ? 'ready' : 'withdrawn'
  }

  #send(reply: TextReply, onBeforeSend?: () => void): boolean {
    const { model, socket } = this.#chat
    if (reply.isRepeat) {
      if (!socket.sendJson(laterFrame(reply, model.sessionId, 'again'))) return false
    } else {
      if (!this.#chat.session.sendListenState(reply.modelId)) return false
      onBeforeSend?.()
      if (!socket.sendJson(firstFrame(reply, model.sessionId))) return false
    }
    reply.stage = 'sent'
    reply.isKnown = true
    reply.deadline = Date.now() + ANSWER_TIMEOUT
    this.#timers.after(ANSWER_TIMEOUT, () => this.#fail(reply))
    if (reply.isRepeat) this.#keepAsking(reply)
    this.dispatched(reply.isRepeat ? undefined : 'text')
    this.#thinking.set(true, ANSWER_TIMEOUT)
    return true
  }

  /** The server has the user's words: the role answers next. Said again they aren't counted again. */
  dispatched(contentType?: ContentType) {
    const { currentRoleId, buttonType } = this.#chat.model
    this.#chat.session.isBusy = true
    this.#thinking.set(true)
    this.#chat.suggestions.setWaiting(true)
    this.#chat.suggestions.invalidate()
    if (contentType) reportChatSendDispatched(currentRoleId, buttonType, contentType)
  }

  /** Asks every two seconds how the message stands, until its answer begins. */
  #keepAsking(reply: TextReply) {
    if (reply.stage !== 'sent' || reply.isAnswering || reply.isAsked) return
    reply.isAsked = true
    this.#timers.every(ASK_EVERY, () => {
      if (!reply.isAnswering)
        this.#chat.socket.sendJson(laterFrame(reply, this.#chat.model.sessionId, 'status'))
    })
  }

  // From the server

  /** How the server stands to the message. */
  handleTextReplyStatus(frame: DeviceTextStatusFrame) {
    const reply = this.#reply
    const isMeant = frame.client_message_id === reply?.id && frame.client_attempt === reply?.attempt
    if (!reply || !isMeant || reply.stage === 'preparing') return
    switch (frame.state) {
      case 'processing':
        return this.#keepAsking(reply)
      case 'unavailable':
        return reply.isRepeat ? this.#keepAsking(reply) : this.#fail(reply)
      case 'started':
        reply.isAnswering = true
        return
      case 'succeeded':
        return frame.text ? this.#answerSaved(reply, frame.text) : this.#fail(reply)
      case 'missing':
      case 'denied':
        return this.#giveBack(reply)
      case 'failed':
      case 'rejected':
        return this.#fail(reply)
    }
  }

  /** True while a message is on its way out: what is said now answers something else, and isn't heard. */
  overhears(): boolean {
    if (!this.isPreparing) return false
    this.#chat.session.isBusy = true
    return true
  }

  /** The role's voice is there. Called with every packet: only the first one changes anything. */
  hearVoice() {
    if (this.#reply?.isKnown) this.#answered()
  }

  /** A frame of the role's answer, and whether it brought words. */
  hearReply(frame: TtsFrame | ReplyFrame, hasWords: boolean) {
    const isOver = frame.type === 'reply' || frame.state === 'stop'
    if (frame.state === 'start' && this.#reply?.isKnown) this.#reply.hasBegun = true
    if (hasWords) this.#answered()
    if (!isOver) return
    this.#chat.session.isBusy = false
    this.#savedAnswer.show()
    if (this.#reply?.hasBegun) this.#fail(this.#reply)
  }

  #answered() {
    this.#drop()
    this.#rest()
  }

  /** The server had answered already, and the answer got lost: it is spoken again, or else shown. */
  #answerSaved(reply: TextReply, text: string) {
    const { model, socket, trial } = this.#chat
    const isSameSession = this.#chat.session.isBusy
    this.#answered()
    trial.reqRemainDialogCount()
    if (reply.isRepeat && isSameSession && socket.sendJson(laterFrame(reply, model.sessionId, 'voice'))) {
      this.#thinking.set(true, ANSWER_TIMEOUT)
      this.#savedAnswer.hold(text)
    } else this.#chat.round.showSavedReply(text)
  }

  // When it doesn't work

  #unreachable(reply: TextReply) {
    ProductAnalytics.track('chat_error', {
      entryPoint: 'chat',
      result: 'failure',
      errorKind: 'network',
      method: 'keyboard',
      roleId: this.#chat.model.currentRoleId,
    })
    this.#fail(reply)
  }

  /** The message stays on screen, with a retry. */
  #fail(reply: TextReply) {
    if (reply !== this.#reply) return
    log.warn('no answer', { id: shortId(reply.id), attempt: reply.attempt, stage: reply.stage })
    this.#stopTimers()
    reply.stage = 'failed'
    reply.hasBegun = false
    this.#setFailed(true)
    this.#rest()
  }

  /** The server hasn't taken the message: it goes back into the input, or stays with a retry if that is in use. */
  #giveBack(reply: TextReply) {
    reply.isKnown = false
    if (!this.#chat.composer.giveBack(reply.value)) return this.#fail(reply)
    this.#withdraw()
  }

  /** It was never said. */
  #withdraw() {
    this.#answered()
    this.#chat.round.takeBack()
  }

  /** The server refuses what it was told last, and says why by itself. */
  refused() {
    if (this.#reply?.stage === 'sent') this.#giveBack(this.#reply)
    this.#rest()
  }

  /** The chat turns to something else. A text that the server doesn't have goes back into the input. */
  clearTextReply() {
    const reply = this.#reply
    this.#drop()
    if (reply && reply.stage !== 'sent') this.#chat.composer.giveBack(reply.value)
  }

  #drop() {
    this.#reply = undefined
    this.#sending.cancel()
    this.#chat.session.stopWaiting()
    this.#savedAnswer.drop()
    this.#stopTimers()
    this.#setFailed(false)
  }

  #setFailed(hasFailed: boolean) {
    runInAction(() => {
      this.#chat.model.sendFailed = hasFailed
    })
  }

  #stopTimers() {
    this.#timers.end()
    this.#timers = new Scope()
  }

  /** Nobody is waited for. */
  #rest() {
    this.#thinking.set(false)
    this.#chat.suggestions.setWaiting(false)
  }

  // Life

  /** The app is back: timers may have slept. */
  foreground() {
    const reply = this.#reply
    if (reply?.stage === 'sent' && Date.now() > reply.deadline) this.#fail(reply)
  }

  disconnected() {
    this.#savedAnswer.show()
    if (this.#reply?.stage === 'sent') this.#fail(this.#reply)
  }

  /** The chat drops its role. */
  reset() {
    this.clearTextReply()
    this.#rest()
  }

  end() {
    this.#drop()
    this.#thinking.end()
  }
}

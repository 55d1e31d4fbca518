import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { createLog, shortId } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { AppRestart } from '../../../services/AppRestart'
import { toast, toastError } from '../../../services/Toast'
import { ANSWER_TIMEOUT_MS } from '../ChatConstants'
import type { ChatVM } from '../ChatVM'
import type { DeviceTextStatusFrame, ReplyFrame, TtsFrame } from '../frames'
import type { ReadyPhoto } from './PhotoTurn'
import { SavedAnswer } from './SavedAnswer'
import { type Outcome, type SendOptions, TextDelivery } from './TextDelivery'
import {
  afterGivingUp,
  firstAttempt,
  isAbout,
  laterFrame,
  mayBeAnswered,
  nextAttempt,
  type TextReply,
} from './TextReply'
import { UnconfirmedMessages } from './UnconfirmedMessages'

const log = createLog('TextTurn')

const POLL_INTERVAL = 2 * SECOND

/**
 * One message's life: sent, acknowledged, retried, answered or given back. From here on its text is in exactly one
 * place: under way, on screen with a retry, or in the input.
 */
export class TextTurn {
  readonly #chat
  readonly #delivery: TextDelivery
  readonly #savedAnswer: SavedAnswer
  #reply?: TextReply
  readonly #unconfirmedMessages: UnconfirmedMessages
  /** Deadline and polling of the current message. */
  readonly #timers = new Scope()
  /** The last message has no answer; a retry is offered. */
  sendFailed = false
  /** The server has told the user why. */
  isExplained = false

  constructor(chat: ChatVM) {
    this.#chat = chat
    this.#delivery = new TextDelivery(chat)
    this.#savedAnswer = new SavedAnswer(chat)
    this.#unconfirmedMessages = new UnconfirmedMessages(chat)
    makeAutoObservable(this, {}, { autoBind: true })
  }

  // Sending

  /** Sends a text that has passed all checks. Resolves with false if it wasn't sent. */
  sendDeviceText(text: string, options: SendOptions = {}): Promise<boolean> {
    const { preserveDraft, by, buttonType } = options
    this.clearTextReply(text)
    const modelId = this.#chat.chatModelVM.listenModelId()
    const reply = firstAttempt({ value: text, buttonType, modelId, isTyped: !preserveDraft, by })
    return this.#deliver(reply, options)
  }

  /** Sends a photo with or without text; the server must be listening already. False if it wasn't sent. */
  sendPhoto(value: string, photo: ReadyPhoto): boolean {
    const { chatModelVM, clips, composer, photoTurn, round } = this.#chat
    const reply = firstAttempt({ value, photo, modelId: chatModelVM.listenModelId() })
    if (!this.#delivery.send(reply)) return false
    composer.removeSent()
    photoTurn.clearChatPhoto()
    this.clearTextReply(value)
    this.#reply = reply
    round.showUserWords(value)
    this.#delivered(reply, 'sent')
    clips.setIsCalmMode(false)
    return true
  }

  async retrySendText(): Promise<boolean> {
    const reply = this.#reply
    if (reply?.stage !== 'failed') return false
    if (!this.#chat.socket.isConnected) {
      toast(t('roleMoment.redo.error.request_failed'))
      return false
    }
    return reply.photo ? this.#retryPhoto(reply, reply.photo) : this.#tryAgain(reply)
  }

  /** The server would answer the photo a second time, so its answer is looked up first. */
  async #retryPhoto(reply: TextReply, photo: ReadyPhoto): Promise<boolean> {
    this.#setFailed(false)
    this.#chat.thinking.begin(ANSWER_TIMEOUT_MS)
    try {
      const { output = '' } = (await this.#chat.photoTurn.findRound(photo)) ?? {}
      if (this.#reply !== reply) return false
      if (!output.trim()) return await this.#tryAgain(reply)
      this.#answerSaved(reply, output)
      return true
    } catch (error) {
      if (this.#reply === reply) toastError(error)
      this.#fail(reply)
      return false
    }
  }

  #tryAgain(reply: TextReply) {
    return this.#deliver(nextAttempt(reply, this.#chat.chatModelVM.listenModelId()))
  }

  async #deliver(reply: TextReply, options: SendOptions = {}): Promise<boolean> {
    this.#drop()
    this.#reply = reply
    this.#chat.round.showUserWords(reply.value)
    this.#chat.thinking.begin()
    await this.#delivery.run(reply, options, outcome => this.#delivered(reply, outcome))
    return reply.stage === 'sent'
  }

  #delivered(reply: TextReply, outcome: Outcome) {
    if (outcome === 'withdrawn') return this.#withdraw()
    if (outcome === 'unreachable') this.#chat.funnel.sendFailed(reply.by?.method)
    if (outcome !== 'sent') return this.#fail(reply)
    const { value, photo, buttonType, by } = reply
    const isNew = reply.serverState === 'unaware'
    const contentType = photo ? (value ? 'image_text' : 'image') : 'text'
    reply.stage = 'sent'
    reply.serverState = 'unsure'
    reply.sessionId = this.#chat.model.sessionId
    reply.deadline = Date.now() + ANSWER_TIMEOUT_MS
    this.#timers.after(ANSWER_TIMEOUT_MS, () => this.#fail(reply))
    if (reply.isRepeat) this.#keepAsking(reply)
    AppRestart.updatePersisted()
    this.#chat.thinking.dispatched(isNew ? { contentType, buttonType, by } : undefined, ANSWER_TIMEOUT_MS)
  }

  /** Polls the message's state every two seconds, until its answer begins. */
  #keepAsking(reply: TextReply) {
    if (reply.stage !== 'sent' || reply.serverState === 'answering' || reply.isPolled) return
    reply.isPolled = true
    this.#timers.every(POLL_INTERVAL, () => {
      if (reply.serverState !== 'answering') this.requestState(reply)
    })
  }

  /** Asks the server what became of the message. False if the question wasn't sent. */
  requestState(reply: TextReply): boolean {
    const { socket, session, model } = this.#chat
    // Before its "hello" the server refuses the question, which would pass for a refusal of the message.
    if (!reply.photo) return session.canHear && socket.sendJson(laterFrame(reply, model.sessionId, 'status'))
    if (socket.isConnected) background(this.#lookFor(reply, reply.photo), 'look for a photo')
    return socket.isConnected
  }

  async #lookFor(reply: TextReply, photo: ReadyPhoto) {
    const isTaken = await this.#chat.photoTurn.findRound(photo).then(
      round => round !== undefined,
      () => undefined,
    )
    runInAction(() => this.#unconfirmedMessages.removeOrRestore(reply, isTaken))
  }

  // Frames from the server

  handleTextReplyStatus(frame: DeviceTextStatusFrame) {
    const reply = this.#reply
    this.#unconfirmedMessages.onStatus(frame)
    if (!isAbout(frame, reply) || reply.stage === 'preparing') return
    switch (frame.state) {
      case 'processing':
        return this.#keepAsking(reply)
      case 'unavailable':
        return reply.isRepeat ? this.#keepAsking(reply) : this.#refuse(reply)
      case 'started':
        reply.serverState = 'answering'
        return
      case 'succeeded':
        return frame.text ? this.#answerSaved(reply, frame.text, frame.session_id) : this.#fail(reply)
      case 'missing':
      case 'denied':
        return this.#returnOrFail(reply)
      case 'failed':
      case 'rejected':
        return this.#refuse(reply)
    }
  }

  /**
   * True while a message is being sent, or another role is being activated. Replies that arrive now belong to something
   * earlier and are ignored; they only mark the session as busy.
   */
  ignoresReplies(): boolean {
    const { session, roles } = this.#chat
    const isLeaving = this.#reply?.stage === 'preparing' || session.isWaiting || roles.switching.target !== ''
    if (!isLeaving) return false
    session.expectReply()
    return true
  }

  /** Called for every voice packet; only the first one has an effect. */
  voiceReceived() {
    if (this.#reply && mayBeAnswered(this.#reply)) this.#heard()
  }

  /** Handles a frame of the role's reply; `hasWords` tells whether it brought text. */
  replyReceived(frame: TtsFrame | ReplyFrame, hasWords: boolean) {
    if (this.#chat.talk.isUnheard) return
    if (hasWords) this.#chat.session.expectReply()
    const isOver = frame.type === 'reply' || frame.state === 'stop'
    if (frame.state === 'start' && this.#reply?.stage === 'sent') this.#reply.hasBegun = true
    if (hasWords) this.#heard()
    if (!isOver) return
    this.#chat.session.replyIsOver()
    this.#savedAnswer.show()
    if (this.#reply?.hasBegun) this.#fail(this.#reply)
    // She may have answered speech with a laugh.
    if (!this.#reply) this.#chat.thinking.stop()
  }

  /**
   * The role has words. If the server doesn't have the current message or won't answer it, she speaks on her own
   * initiative: the message goes back into the input, or keeps its retry if the input isn't empty. Unless the server has
   * confirmed it, the words may have crossed it, and it stays in doubt for a moment. If the server doesn't tell, only words
   * in the message's own session count as the answer.
   */
  #heard() {
    const reply = this.#reply
    if (reply?.isTyped && !mayBeAnswered(reply)) {
      if (!this.#restoreIfEmpty(reply)) return
    } else if (reply) {
      reply.hasBegun = reply.sessionId === this.#chat.model.sessionId
      this.clearTextReply()
    }
    this.#answered()
  }

  #answered() {
    this.#drop()
    this.#chat.thinking.stop()
    AppRestart.updatePersisted()
  }

  /**
   * The server had already answered, but the answer got lost. Requests its voice again, which only the same session can
   * repeat; otherwise shows the text.
   */
  #answerSaved(reply: TextReply, text: string, answeredIn?: string) {
    const { model, socket, session, thinking, trial, lastReply } = this.#chat
    this.#answered()
    trial.reqRemainDialogCount()
    const canSpeak = reply.isRepeat && session.isBusy && (!answeredIn || answeredIn === model.sessionId)
    if (canSpeak && socket.sendJson(laterFrame(reply, model.sessionId, 'voice'))) {
      thinking.begin(ANSWER_TIMEOUT_MS)
      this.#savedAnswer.showUnlessSpoken(text)
      return
    }
    session.replyIsOver()
    lastReply.show(text)
  }

  // Failures

  /** Keeps the message on screen with a retry. */
  #fail(reply: TextReply) {
    if (reply !== this.#reply) return
    log.warn('no answer', { id: shortId(reply.id), attempt: reply.attempt, stage: reply.stage })
    this.#timers.clear()
    reply.stage = 'failed'
    reply.hasBegun = false
    this.#setFailed(true)
    this.#chat.thinking.stop()
    this.#chat.voice.dropReaction()
  }

  /** The server won't answer this message. */
  #refuse(reply: TextReply) {
    reply.serverState = 'refusing'
    this.#fail(reply)
  }

  /** The server doesn't have the message: puts it back into the input, or offers a retry if the input isn't empty. */
  #returnOrFail(reply: TextReply) {
    reply.serverState = 'unaware'
    this.#chat.session.replyIsOver()
    if (!reply.isTyped || !this.#restoreIfEmpty(reply)) return this.#fail(reply)
    this.#withdraw()
  }

  #restoreIfEmpty({ value, photo }: TextReply): boolean {
    const isRestored = this.#chat.composer.restoreIfEmpty(value)
    if (isRestored && photo) this.#chat.photoTurn.restorePhoto(photo)
    return isRestored
  }

  /** Removes a message that wasn't sent from the screen. */
  #withdraw() {
    this.#answered()
    this.#chat.round.removeUserWords()
  }

  /** The server refuses the last message, and explains the reason in a message of its own. */
  refused() {
    this.#unconfirmedMessages.noticeShown()
    this.isExplained = true
    if (this.#reply?.stage === 'sent') this.#returnOrFail(this.#reply)
    this.#chat.thinking.stop()
  }

  /**
   * The server has shown a notice to the user, which may be a refusal in words of its own: stops waiting. The user's
   * words stay on screen if the server has them, else they return to the input.
   */
  noticeShown() {
    this.#unconfirmedMessages.noticeShown()
    if (this.#reply?.stage === 'sent') {
      this.#reply.stage = 'failed'
      this.clearTextReply()
    }
    this.#chat.thinking.stop()
  }

  /**
   * Stops waiting for the current message. Typed text that the server doesn't have goes back into the input, except for
   * `saidAgain`, which is being sent again.
   */
  clearTextReply(saidAgain?: string) {
    const reply = this.#reply
    if (reply?.stage === 'preparing') this.#chat.funnel.sendFailed(reply.by?.method)
    this.#drop()
    if (saidAgain) this.#unconfirmedMessages.saidAgain(saidAgain)
    if (!reply) return
    const unsaid = reply.value === saidAgain ? { ...reply, value: '' } : reply
    if (!unsaid.value && !unsaid.photo) return
    const next = afterGivingUp(reply)
    const isInTheWay = unsaid.photo !== undefined && this.#chat.photoTurn.selectedChatPhoto !== null
    if (next === 'ask' || (next === 'restore' && isInTheWay)) this.#unconfirmedMessages.askAbout(unsaid)
    else if (next === 'restore') this.returnToInput(unsaid)
  }

  /** The server has begun a new session or understood later speech: it is done with earlier messages. */
  serverMovedOn() {
    // A socket delivers in order, so a photo sent before has arrived.
    if (this.#reply?.photo && this.#reply.stage === 'sent') this.#reply.serverState = 'answering'
    this.#unconfirmedMessages.serverMovedOn()
  }

  returnToInput({ value, photo }: TextReply) {
    this.#chat.round.removeUserWords(value)
    if (photo) this.#chat.photoTurn.restorePhoto(photo)
    if (value) this.#chat.composer.prependToDraft(value)
  }

  #drop() {
    this.#reply = undefined
    this.#delivery.cancel()
    this.#chat.session.stopWaiting()
    this.#savedAnswer.drop()
    this.#timers.clear()
    this.#setFailed(false)
  }

  #setFailed(hasFailed: boolean) {
    runInAction(() => {
      this.sendFailed = hasFailed
      if (!hasFailed) this.isExplained = false
    })
  }

  // Life cycle

  /** Timers may have been suspended in the background. */
  foreground() {
    const reply = this.#reply
    if (reply?.stage === 'sent' && Date.now() > reply.deadline) this.#fail(reply)
  }

  /** The user interrupted the answer before its first word, and then said nothing: a retry can still fetch it. */
  interrupted() {
    if (this.#reply?.stage === 'sent') this.#fail(this.#reply)
  }

  disconnected() {
    this.#savedAnswer.show()
    if (this.#reply?.stage === 'sent') this.#fail(this.#reply)
    this.#unconfirmedMessages.disconnected()
  }

  /**
   * Returns what `DraftRecovery` saves in case the app is ended: text for the input, and messages that the server may have.
   */
  unconfirmed(): { words: string; inDoubt: readonly TextReply[] } {
    const reply = this.#reply
    const next = reply && afterGivingUp(reply)
    const { messages } = this.#unconfirmedMessages
    if (!reply || next === 'keep') return { words: '', inDoubt: messages }
    return next === 'ask' || reply.photo
      ? { words: '', inDoubt: [...messages, reply] }
      : { words: reply.value, inDoubt: messages }
  }

  /** Asks the server about messages sent before the app was restarted. */
  askAbout(inDoubt: readonly TextReply[]) {
    this.#unconfirmedMessages.askAbout(...inDoubt.map(reply => ({ ...reply, stage: 'failed' as const })))
  }

  /** The session ends: unanswered text goes back into the input, since only its author could ask about it. */
  returnUnanswered() {
    const reply = this.#reply
    if (reply && !reply.hasBegun && afterGivingUp(reply) === 'ask') reply.serverState = 'unaware'
    this.clearTextReply()
    this.#unconfirmedMessages.returnToInput()
  }

  reset() {
    this.clearTextReply()
    this.#chat.thinking.stop()
  }

  end() {
    this.#drop()
    this.#unconfirmedMessages.drop()
  }
}

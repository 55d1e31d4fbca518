import { makeAutoObservable } from 'mobx'
import type { ChatScreenModel } from '../ChatScreenModel'
import { getRoleDisplayName } from '../roles/getRoleDisplayName'

/** What this part may ask of the home store. */
interface RoundHost {
  readonly model: ChatScreenModel
}

/** The one message on the home screen: what the user said last, or what the role answers. */
export class Round {
  readonly #model: ChatScreenModel
  /** A reply has begun of which no word was shown yet. */
  #isReplyNew = false
  /** The connection has broken off the answer that stands there: the server has the rest. */
  isCutOff = false

  constructor(chat: RoundHost) {
    this.#model = chat.model
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** What is typed in step with the voice; null where the whole text stands there anyway. */
  get synchronizedSubtitle() {
    const { showMessageImmediately, messageText, synchronizedSubtitle } = this.#model
    return showMessageImmediately || !messageText ? null : synchronizedSubtitle
  }

  showUserWords(text: string) {
    this.#show(text, '', true)
    this.#model.messageFromCache = false
    this.#model.ttsReplyEnded = false
  }

  /** The answer to the user's last words, as the server kept it. */
  showSavedReply(text: string) {
    this.restoreReply(text)
    this.#model.ttsReplyEnded = true
    this.#model.replySuggestionRevision += 1
  }

  /** The role's last words of an earlier time; its next ones take their place. */
  restoreReply(text: string) {
    this.#show(text, this.#roleName, false)
    this.#model.messageFromCache = true
    this.#model.ttsReplyEnded = false
  }

  /** The role begins to answer; what is shown stays until its first words. */
  expectReply() {
    this.#isReplyNew = true
    this.#model.replySuggestionRevision += 1
  }

  /** The next words of the answer. Returns those before them: none when a new message begins. */
  addReplyText(text: string): string {
    const before = this.#isReplyNew || this.#model.showMessageImmediately ? '' : this.#model.messageText
    this.#isReplyNew = false
    this.#show(before + text, this.#roleName, false)
    this.#model.messageFromCache = false
    this.#model.ttsReplyEnded = false
    return before
  }

  /** The rest won't be heard: what has come of the answer stands there whole. */
  keepReply() {
    if (!this.#model.messageText || this.#model.isUserRound) return
    this.#model.messageFromCache = true
    this.#model.ttsReplyEnded = !this.isCutOff
  }

  /** The connection is lost. Nobody should take half of an answer for all of it. */
  cutOff() {
    this.isCutOff ||= this.#model.roleSpeaking && this.#model.messageText !== ''
    this.keepReply()
  }

  endReply() {
    this.isCutOff = false
    if (this.#model.messageText && !this.#model.isUserRound) this.#model.ttsReplyEnded = true
  }

  /** The user's words weren't said after all. */
  takeBack() {
    if (this.#model.isUserRound) this.clear()
  }

  clear() {
    this.isCutOff = false
    this.#model.messageText = ''
  }

  /** Something else of the role is shown where its words would be. */
  nameRole() {
    const { senderName, isUserRound, currentRole } = this.#model
    if (!senderName && !isUserRound && currentRole) this.#model.senderName = this.#roleName
  }

  #show(text: string, sender: string, isUserRound: boolean) {
    this.isCutOff = false
    this.#model.messageText = text
    this.#model.senderName = sender
    this.#model.isUserRound = isUserRound
  }

  get #roleName() {
    return getRoleDisplayName(this.#model.currentRole)
  }
}

import { makeAutoObservable } from 'mobx'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { PhotoPill } from '../replyView/PhotoPill'
import { getRoleDisplayName } from '../roles/getRoleDisplayName'
import type { ReplyPlayback } from '../voice/ReplyPlayback'

/** What this part may ask of the home store. */
interface RoundHost {
  readonly model: ChatScreenModel
  readonly voice: Pick<ReplyPlayback, 'synchronizedSubtitle' | 'isSpeaking'>
  readonly photoPill: Pick<PhotoPill, 'pendingChatPhoto'>
}

/** The one message on the home screen: what the user said last, or what the role answers. */
export class Round {
  readonly #chat: RoundHost
  /** The role's next words are a new message, not the rest of this one. */
  #isReplyNew = false
  /** The connection has broken off the answer that stands there: the server has the rest. */
  isCutOff = false
  /** The role's words as they come, the user's own, or a saved reply. */
  messageText = ''
  /** A saved reply, which stands there at once. */
  messageFromCache = false
  /** The reply stands there to its end. */
  ttsReplyEnded = false
  /** The words are the user's own. */
  isUserRound = false
  /** The two have talked: a role also speaks by itself. */
  hasUserSpoken = false
  /** Grows with each reply, spoken or saved. */
  replySuggestionRevision = 0

  constructor(chat: RoundHost) {
    this.#chat = chat
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** The user's words and saved replies stand there at once; only a live reply is typed. */
  get showMessageImmediately() {
    return this.isUserRound || this.messageFromCache
  }

  /** The role says something right now, and nobody has answered yet. */
  get roleSpeaking() {
    return this.#chat.voice.isSpeaking && !this.isUserRound
  }

  /** Over what the role says or offers; empty over the user's own words. */
  get senderName() {
    const isShown = this.messageText !== '' || this.#chat.photoPill.pendingChatPhoto !== null
    return isShown && !this.isUserRound ? getRoleDisplayName(this.#chat.model.currentRole) : ''
  }

  /** What is typed in step with the voice; null where the whole text stands there anyway. */
  get synchronizedSubtitle() {
    return this.showMessageImmediately || !this.messageText ? null : this.#chat.voice.synchronizedSubtitle
  }

  showUserWords(text: string) {
    this.#show(text, true)
    this.hasUserSpoken = true
    this.messageFromCache = false
    this.ttsReplyEnded = false
  }

  /** The answer to the user's last words, as the server kept it. */
  showSavedReply(text: string) {
    this.restoreReply(text)
    this.ttsReplyEnded = true
    this.replySuggestionRevision += 1
  }

  /** The role's last words of an earlier time; its next ones take their place. */
  restoreReply(text: string) {
    this.#show(text, false)
    this.messageFromCache = true
    this.ttsReplyEnded = false
    this.#isReplyNew = true
  }

  /** The role begins to answer; what is shown stays until its first words. */
  expectReply() {
    this.#isReplyNew = true
    this.replySuggestionRevision += 1
  }

  /** The next words of the answer. Returns those before them: none when a new message begins. */
  addReplyText(text: string): string {
    const before = this.#isReplyNew || this.isUserRound ? '' : this.messageText
    this.#isReplyNew = false
    this.#show(before + text, false)
    this.messageFromCache = false
    this.ttsReplyEnded = false
    return before
  }

  /** The rest won't be heard: what has come of the answer stands there whole. */
  keepReply() {
    if (!this.messageText || this.isUserRound) return
    this.messageFromCache = true
    this.ttsReplyEnded = !this.isCutOff
  }

  /** The connection is lost. Nobody should take half of an answer for all of it. */
  cutOff() {
    this.isCutOff ||= this.roleSpeaking && this.messageText !== ''
    this.keepReply()
  }

  endReply() {
    this.isCutOff = false
    if (this.messageText && !this.isUserRound) this.ttsReplyEnded = true
  }

  /** The user's words weren't said after all. Later ones may have taken the place of those. */
  removeUserWords(words = this.messageText) {
    if (this.isUserRound && this.messageText === words) this.clear()
  }

  clear() {
    this.#show('', false)
    this.messageFromCache = false
    this.ttsReplyEnded = false
    this.hasUserSpoken = false
  }

  #show(text: string, isUserRound: boolean) {
    this.isCutOff = false
    this.messageText = text
    this.isUserRound = isUserRound
  }
}

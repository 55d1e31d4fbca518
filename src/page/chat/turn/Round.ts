import { makeAutoObservable } from 'mobx'

/** The one message on the home screen: the user's last words or the role's reply. */
export class Round {
  /** The role's next words replace the message instead of continuing it. */
  #isReplyNew = false
  /** The reply on screen is incomplete because the connection was lost; the server has the rest. */
  isCutOff = false
  messageText = ''
  /** A saved reply, shown whole instead of being typed. */
  messageFromCache = false
  /** The reply on screen is complete. */
  ttsReplyEnded = false
  /** The message is the user's own. */
  isUserRound = false
  /** The role's words before the user's last ones. */
  replyBefore = ''
  /** False if the role has only spoken on its own initiative. */
  hasUserSpoken = false
  /** Incremented with each reply, spoken or saved. */
  replySuggestionRevision = 0

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Only a live reply is typed; everything else is shown whole. */
  get showMessageImmediately() {
    return this.isUserRound || this.messageFromCache
  }

  showUserWords(text: string) {
    if (!this.isUserRound) this.replyBefore = this.messageText
    this.#show(text, true)
    this.hasUserSpoken = true
    this.messageFromCache = false
    this.ttsReplyEnded = false
  }

  /** Shows the saved answer to the user's last words. */
  showSavedReply(text: string) {
    this.restoreReply(text)
    this.ttsReplyEnded = true
    this.replySuggestionRevision += 1
  }

  /** Shows the role's last reply from an earlier session; its next words replace this one. */
  restoreReply(text: string) {
    this.#show(text, false)
    this.messageFromCache = true
    this.ttsReplyEnded = false
    this.#isReplyNew = true
  }

  /** A reply begins; the current message stays until its first words arrive. */
  expectReply() {
    this.#isReplyNew = true
    this.replySuggestionRevision += 1
  }

  /** Appends the next words. Returns the text before them, which is empty when a new message begins. */
  addReplyText(text: string): string {
    const before = this.#isReplyNew || this.isUserRound ? '' : this.messageText
    this.#isReplyNew = false
    this.#show(before + text, false)
    this.messageFromCache = false
    this.ttsReplyEnded = false
    return before
  }

  /** The rest of the reply won't be played: shows all of its text so far. */
  keepReply() {
    if (!this.messageText || this.isUserRound) return
    this.messageFromCache = true
    this.ttsReplyEnded = !this.isCutOff
  }

  /** The connection is lost: marks an incomplete reply, so that it isn't taken for the whole. */
  cutOff(isSpeaking: boolean) {
    this.isCutOff ||= isSpeaking && !this.isUserRound && this.messageText !== ''
    this.keepReply()
  }

  endReply() {
    this.isCutOff = false
    if (this.messageText && !this.isUserRound) this.ttsReplyEnded = true
  }

  /** Clears the message only if it still shows these words of the user. */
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

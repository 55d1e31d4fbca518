import { makeAutoObservable } from 'mobx'
import { Keyboard } from 'react-native'
import type { Id } from '../../../core/ids'
import { AppRestart } from '../../../services/AppRestart'
import { UserCenter } from '../../../services/account/UserCenter'
import { ChatInputBarMode } from '../ChatConstants'
import type { ChatVM } from '../ChatVM'
import { storeDraft, takeDraft } from './waitingDrafts'

/** The input bar: its text, its panels, and the state of the keyboard. */
export class Composer {
  readonly #chat
  /** True from a press on "send", or from the end of the session, until the user empties the input. */
  survivesRoleSwitch = false
  isFromEndedSession = false
  /** The composer is open. */
  showInputBar = false
  chatInputBarMode: ChatInputBarMode = 'textInput'
  /** The draft. */
  inputText = ''
  /**
   * Beginning of the draft: texts that came back since "send" was pressed, then the one that is being sent. Empty once
   * the user has emptied the input.
   */
  #sending: string[] = []
  keyboardVisible = false
  keyboardHeight = 0

  constructor(chat: Pick<ChatVM, 'composerClosed' | 'composerOpened' | 'openLogin' | 'photoTurn' | 'trial'>) {
    this.#chat = chat
    makeAutoObservable(this, { withLineEnded: false }, { autoBind: true })
  }

  openInputBar() {
    if (this.#chat.trial.isOver) return this.#chat.openLogin()
    this.showTextInput()
    this.#chat.composerOpened()
  }

  /** Opens the choice of chat models directly, for a user who can't pay for the selected one. */
  openChatModelPanel() {
    this.chatInputBarMode = ChatInputBarMode.MODEL_PANEL
    this.showInputBar = true
    this.#chat.composerOpened()
  }

  showTextInput() {
    this.chatInputBarMode = ChatInputBarMode.TEXT_INPUT
    this.showInputBar = true
  }

  hideInputBar() {
    this.showInputBar = false
  }

  closeInputBar() {
    this.chatInputBarMode = ChatInputBarMode.TEXT_INPUT
    this.hideInputBar()
    this.#chat.composerClosed()
  }

  setChatInputBarMode(mode: string) {
    const known = Object.values(ChatInputBarMode).find(one => one === mode)
    this.chatInputBarMode = known ?? ChatInputBarMode.TEXT_INPUT
  }

  setKeyboardVisible(isVisible: boolean, height = 0) {
    this.keyboardVisible = isVisible
    this.keyboardHeight = height
  }

  setInputText(text: string) {
    this.inputText = text
    if (text.trim()) return
    // Without the text nothing tells whose photo it is.
    if (this.isFromEndedSession && UserCenter.isNotLogin()) this.#chat.photoTurn.clearChatPhoto()
    this.#sending = []
    this.survivesRoleSwitch = false
    this.isFromEndedSession = false
  }

  /** The user pressed "send". */
  keepText() {
    this.survivesRoleSwitch = true
  }

  /** The draft is going to be sent. Until `removeSent` it stays in the input, where the user may write on. */
  beginSending() {
    this.#sending = [this.inputText.trim()]
  }

  /**
   * Removes the text that is being sent. Text before or after it stays, and so does the whole draft if the user has
   * changed the sent text.
   */
  removeSent() {
    const written = this.inputText.trimStart()
    const sent = this.#sending.join('\n')
    const returned = this.#sending.slice(0, -1)
    const isThere = written.startsWith(sent)
    this.#sending = []
    this.survivesRoleSwitch = isThere && returned.length > 0
    if (!isThere) return
    this.setInputText([...returned, written.slice(sent.length).trimStart()].filter(Boolean).join('\n'))
  }

  /**
   * The draft as it should be when "send" is pressed while an earlier text is still being sent: what was written since
   * becomes a line of its own, and so will the next words.
   */
  get withLineEnded(): string {
    const written = this.inputText.trim()
    const sent = this.#sending.join('\n')
    const later = written.startsWith(sent) ? written.slice(sent.length).trimStart() : written
    if (!later) return this.inputText
    return [...(later === written ? [] : [sent]), later, ''].join('\n')
  }

  /** Puts a text that couldn't be sent back in front of the current draft. */
  prependToDraft(text: string) {
    this.survivesRoleSwitch = true
    if (this.#sending.length) this.#sending.unshift(text)
    this.inputText = [text, this.inputText.trimStart()].filter(Boolean).join('\n')
  }

  /**
   * Like `prependToDraft`, but only into an empty input. Otherwise returns false, and the text has to be shown
   * elsewhere.
   */
  restoreIfEmpty(text: string): boolean {
    if (this.inputText.trim() || this.#chat.photoTurn.selectedChatPhoto) return false
    this.prependToDraft(text)
    return true
  }

  /**
   * Another role becomes active: the draft waits until the previous one returns. If it `survivesRoleSwitch`, it stays,
   * and so does the photo beside it.
   */
  leaveDraft(roleId: Id) {
    if (!roleId || this.survivesRoleSwitch) return
    const { photoTurn } = this.#chat
    storeDraft(roleId, { text: this.inputText, photo: photoTurn.draft })
    this.inputText = ''
    photoTurn.clearChatPhoto()
    AppRestart.updatePersisted()
  }

  /** The draft that was left for this role comes back, but not beside one that `survivesRoleSwitch`. */
  resumeDraft(roleId: Id) {
    const draft = this.survivesRoleSwitch ? undefined : takeDraft(roleId)
    if (!draft) return
    this.inputText = [draft.text, this.inputText].filter(Boolean).join('\n')
    if (draft.photo) this.#chat.photoTurn.restorePhoto(draft.photo)
    AppRestart.updatePersisted()
  }

  reset() {
    this.closeInputBar()
    Keyboard.dismiss()
    this.setKeyboardVisible(false)
  }

  /** The session has ended: the draft stays in the input until `clearUserData`. */
  sessionEnded() {
    if (!this.inputText) return
    this.survivesRoleSwitch = true
    this.isFromEndedSession = true
  }

  /**
   * The draft's author has signed out, or another user has signed in: deletes it. A draft that a guest has written since
   * stays.
   */
  clearUserData() {
    if (this.isFromEndedSession) this.setInputText('')
  }
}

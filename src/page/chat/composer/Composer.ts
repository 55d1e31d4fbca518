import { makeAutoObservable } from 'mobx'
import { Keyboard } from 'react-native'
import { background } from '../../../core/background'
import { ChatInputBarMode } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { Trial } from '../login/Trial'
import type { PhotoPill } from '../replyView/PhotoPill'
import type { LastWords } from '../turn/LastWords'
import type { PhotoTurn } from '../turn/PhotoTurn'

/** What this part may ask of the home store. */
interface ComposerHost {
  readonly model: ChatScreenModel
  readonly photoTurn: Pick<PhotoTurn, 'selectedChatPhoto'>
  readonly trial: Pick<Trial, 'isOver'>
  readonly login: { openLoginModal(): void }
  readonly lastWords: Pick<LastWords, 'restoreLastRoleMessage'>
  readonly photoPill: Pick<PhotoPill, 'composerClosed' | 'fetchPendingChatPhotoForCurrentRole'>
}

/** Where the text stands last; -1 if longer words only begin with it. Chinese sentences follow without a blank. */
function placeOf(text: string, written: string): number {
  const isSentence = /[。！？!?…]$/.test(text)
  for (let at = written.lastIndexOf(text); at >= 0; at = at ? written.lastIndexOf(text, at - 1) : -1)
    if (isSentence || !/\S/.test(written.charAt(at + text.length))) return at
  return -1
}

/** The input bar: its text, its panels, the keyboard under it. */
export class Composer {
  readonly #chat: ComposerHost
  /**
   * What stands in the input stays when another role comes, until people empty it themselves: they have pressed send on
   * it, or their session ended before they could.
   */
  isKept = false
  /** What stands in the input is from before a session ended. */
  isLeft = false
  /** The composer is open. */
  showInputBar = false
  chatInputBarMode: ChatInputBarMode = 'textInput'
  /** The draft. */
  inputText = ''
  keyboardVisible = false
  keyboardHeight = 0

  constructor(chat: ComposerHost) {
    this.#chat = chat
    makeAutoObservable(this, {}, { autoBind: true })
  }

  openInputBar() {
    if (this.#chat.trial.isOver) return this.#chat.login.openLoginModal()
    this.showTextInput()
    this.#remindOfRole()
  }

  /** Straight to the choice of a model, for whoever can't pay for the one that is chosen. */
  openChatModelPanel() {
    this.chatInputBarMode = ChatInputBarMode.MODEL_PANEL
    this.showInputBar = true
    this.#remindOfRole()
  }

  /** The user goes on from what the role said last, and from the photo that it offers. */
  #remindOfRole() {
    const { lastWords, photoPill } = this.#chat
    background(lastWords.restoreLastRoleMessage(), 'find the last words')
    background(photoPill.fetchPendingChatPhotoForCurrentRole(), 'ask for a photo')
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
    this.#chat.photoPill.composerClosed()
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
    this.isKept = false
    this.isLeft = false
  }

  /** The user pressed send. */
  keepText() {
    this.isKept = true
  }

  /**
   * The text is on its way. What came back before it or was typed after it meanwhile stays; so does all of it, if it
   * has become another text.
   */
  removeSent(text: string) {
    const written = `\n${this.inputText.trimStart()}`
    const at = placeOf(`\n${text}`, written)
    this.isKept = at > 0
    if (at < 0) return
    const rest = [written.slice(1, at), written.slice(at + 1 + text.length).trimStart()]
    this.setInputText(rest.filter(Boolean).join('\n'))
  }

  /** A text that couldn't be sent comes back, before what was written since. */
  prependToDraft(text: string) {
    this.isKept = true
    this.inputText = `${text}\n${this.inputText.trim()}`.trim()
  }

  /** The same, if nothing was written since. Else it gives false: the text has to be shown elsewhere. */
  restoreIfEmpty(text: string): boolean {
    if (this.inputText.trim() || this.#chat.photoTurn.selectedChatPhoto) return false
    this.prependToDraft(text)
    return true
  }

  /** The chat turns to another role: the draft was meant for the one before. A text that failed to go out stays. */
  forgetDraft() {
    if (!this.isKept) this.inputText = ''
  }

  /** The chat drops its role. */
  reset() {
    this.closeInputBar()
    Keyboard.dismiss()
    this.setKeyboardVisible(false)
  }

  /** A session ends: what was being written waits for its writer. */
  sessionEnded() {
    if (!this.inputText) return
    this.isKept = true
    this.isLeft = true
  }

  /** Its writer won't come back, and nobody else gets to see it. What a guest has written since is their own. */
  writerLeft() {
    if (this.isLeft) this.setInputText('')
  }
}

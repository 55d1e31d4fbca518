import { makeAutoObservable, reaction, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { Scope } from '../../../core/Scope'
import { KeyedI18n, t } from '../../../i18n/KeyedI18n'
import { isAndroid } from '../../../native/platform'
import type { ChatTextField } from '../../../native/views/NativeChatTextInput'
import { toast } from '../../../services/Toast'
import { ChatInputBarMode } from '../ChatConstants'
import type { ChatVM } from '../ChatVM'
import type { HomeScreen } from '../screen/HomeScreen'
import type { ScreenMeasures } from '../screen/ScreenMeasures'
import { PhotoPick } from './album/PhotoPick'
import { getInputLineHeight } from './ChatInputBarStyles'
import { ComposerKeyboard } from './ComposerKeyboard'
import type { ComposerRoom } from './ComposerRoom'
import { insertClothingPrompt } from './outfits/clothingPrompt'
import type { Outfit } from './outfits/Outfits'

export type Panel = Exclude<ChatInputBarMode, 'textInput'>

const { TEXT_INPUT, ALBUM_PANEL, REPLY_SUGGESTION_PANEL, MODEL_PANEL } = ChatInputBarMode

const FRAME = 16
/** Milliseconds until the keyboard covers the panel, which is removed then. */
const KEYBOARD_RISES = 220
/** Milliseconds of the input box's animation between small and full size. */
const RESIZING = 600
/**
 * Milliseconds after "send" in which a closing keyboard is opened again, because the return key has closed it. A
 * keyboard that closes later was closed by the user.
 */
const SENDING = 300
/** Milliseconds without a key after which a word counts as composed: choosing among those offered takes over a second. */
const COMPOSING = 2000
/** Chinese, Japanese and Korean letters: they are written with an input method. */
const COMPOSED = /[\u3040-\u9fff\uac00-\ud7af]/
/** The app's languages with such letters. The field may hold none yet, as when pinyin follows an "ok". */
const COMPOSED_LANGUAGE = /^(zh|ja|ko)/
/** Milliseconds between blur and focus: keyboards change their return key only when they open again. */
const LEARNING = 50
/**
 * Milliseconds after which the focus is requested again: a field that is still in layout, or waits for another view to
 * lose the focus, ignores the first request.
 */
const LATER_FOCUS = isAndroid ? [FRAME, 50] : [FRAME]

/**
 * The open composer. Below its field is either the keyboard or one panel, as the home store's `chatInputBarMode` tells;
 * this class handles the transition between them.
 */
export class ChatInputBarVM {
  readonly chat: ChatVM
  readonly #room: ComposerRoom
  readonly measures: ScreenMeasures
  readonly keyboard = new ComposerKeyboard(this)
  readonly photoPick = new PhotoPick(this)
  #field: ChatTextField | null = null
  #life = new Scope()
  /** Delayed steps of the user's last action; the next action cancels them. */
  readonly #sequel = new Scope()
  #stopResizing = () => {}
  readonly #composing = new Scope()

  /** The field fills the screen, and its return key inserts a line break. */
  isFull = false
  /** The field's text, for two seconds after the last key; then empty. */
  composedText = ''
  /** Height of the draft's text, in points. */
  textHeight = getInputLineHeight()

  constructor({ chat, composerRoom, measures }: HomeScreen) {
    this.chat = chat
    this.#room = composerRoom
    this.measures = measures
    makeAutoObservable(this, { start: false, setField: false }, { autoBind: true })
  }

  start() {
    const life = new Scope()
    this.#life = life
    life.own(this.keyboard.start())
    life.own(
      reaction(
        () => this.chat.composer.chatInputBarMode,
        mode => mode !== TEXT_INPUT && this.#panelOpened(mode),
      ),
    )
    life.own(() => {
      this.#composing.clear()
      this.#sequel.clear()
      this.#setResizing(false)
      this.#field?.blur()
    })
    return life.end
  }

  setField = (field: ChatTextField | null) => {
    this.#field = field
  }

  // Keyboard and panels

  /** Can change at any time: rotating the phone closes the composer, even while the camera is open. */
  get isOpen() {
    return this.chat.composer.showInputBar
  }

  get panel(): Panel | undefined {
    const { chatInputBarMode } = this.chat.composer
    return chatInputBarMode === TEXT_INPUT ? undefined : chatInputBarMode
  }

  get hasPanel() {
    return this.panel !== undefined || this.photoPick.isPicking
  }

  toggle(panel: Panel) {
    const { chatModelVM, composer, suggestions } = this.chat
    if (panel === ALBUM_PANEL && !this.photoPick.hasAlbum) return this.#openSystemAlbum()
    if (panel === this.panel) return this.write()
    if (panel === MODEL_PANEL && !chatModelVM.enabled) return
    if (panel === REPLY_SUGGESTION_PANEL && suggestions.waitingForReplySuggestion)
      return toast(t('chat.input.toast.wait_role_reply'))
    composer.setChatInputBarMode(panel)
  }

  /** Opens the system's album where the composer can't show photos. The panel's place stays empty meanwhile. */
  #openSystemAlbum() {
    if (this.photoPick.isOpening()) return
    this.isFull = false
    background(this.photoPick.pickPhoto('album'), 'pick a photo')
    this.chat.composer.setChatInputBarMode(ALBUM_PANEL)
  }

  /** The panel appears where the keyboard disappears. */
  #panelOpened(panel: Panel) {
    this.#sequel.clear()
    this.keyboard.giveWay()
    if (panel === REPLY_SUGGESTION_PANEL || panel === MODEL_PANEL) this.isFull = false
    this.#field?.blur()
  }

  /** Returns to the keyboard, which opens over the panel. */
  write() {
    if (!this.isOpen) return
    this.keyboard.comeBack()
    this.focus()
    this.#sequel.clear()
    for (const delay of LATER_FOCUS) this.#sequel.after(delay, this.focus)
    this.#coverPanel()
  }

  /** Closes the panel once the keyboard covers it. */
  #coverPanel() {
    if (this.panel) this.#sequel.after(KEYBOARD_RISES, this.closePanel)
  }

  closePanel() {
    this.#sequel.clear()
    this.chat.composer.setChatInputBarMode(TEXT_INPUT)
  }

  /** The user has tapped the field. */
  focused() {
    if (this.panel) this.write()
  }

  /** On Android the field is slow to take the focus back from a panel, so the touch already opens the keyboard. */
  touched() {
    if (isAndroid && this.panel) this.write()
  }

  focus() {
    this.#field?.focus()
  }

  close() {
    this.#room.closeInputBar()
  }

  toggleFull() {
    if (this.isFull) this.keyboard.keepUp(RESIZING)
    this.isFull = !this.isFull
    this.#setResizing(true)
    this.#stopResizing()
    this.#stopResizing = this.#life.after(RESIZING, () => this.#setResizing(false))
    this.#sequel.clear()
    this.#sequel.after(FRAME, () => this.#field?.blur())
    this.#sequel.after(FRAME + LEARNING, this.focus)
    this.#coverPanel()
  }

  #setResizing(isResizing: boolean) {
    this.#room.setResizing(isResizing)
    this.keyboard.setResizing(isResizing)
  }

  setTextHeight(height: number) {
    if (height > 0) this.textHeight = height
  }

  /**
   * Whether the role's words are hidden: they were heard a minute ago, and above a long draft they would cover the role's
   * face.
   */
  get isReplyInTheWay() {
    const { round, clips, thinking, turn, photoPill } = this.chat
    const isAnswering = round.isUserRound || thinking.isAiThinking
    const isRead = clips.isCalmMode && !isAnswering && !turn.sendFailed && !photoPill.pendingChatPhoto
    return isRead && this.textHeight > 2 * getInputLineHeight()
  }

  // The draft

  /**
   * What the field shows. A new text would end the word that an input method is composing, and leave its letters behind:
   * meanwhile words that were just sent stay in front of the draft.
   */
  get fieldText() {
    const { composedText } = this
    const { inputText } = this.chat.composer
    const isComposed = COMPOSED.test(composedText) || COMPOSED_LANGUAGE.test(KeyedI18n.language)
    return inputText && isComposed && composedText.endsWith(inputText) ? composedText : inputText
  }

  /** Length of the sent words in front of the draft. */
  get #sentLength() {
    return this.fieldText.length - this.chat.composer.inputText.length
  }

  typed(text: string) {
    const sent = this.fieldText.slice(0, this.#sentLength)
    this.chat.composer.setInputText(text.startsWith(sent) ? text.slice(sent.length) : text)
    this.composedText = text
    this.#composing.clear()
    this.#composing.after(COMPOSING, () => runInAction(() => (this.composedText = '')))
  }

  // Sending

  submit() {
    if (this.isFull) return
    const { sendEntry, composer, photoTurn } = this.chat
    const { isCheckingContentModeration: isBusy } = sendEntry
    this.keyboard.keepUp(SENDING)
    if (composer.inputText.trim() || photoTurn.selectedChatPhoto)
      background(sendEntry.onSendMessage(), 'send a message')
    const { withLineEnded } = composer
    if (isBusy && withLineEnded !== composer.inputText) this.edit(withLineEnded, withLineEnded.length)
    if (isAndroid) this.write()
  }

  /** Changes the draft and the caret. */
  edit(text: string, caret: number) {
    this.composedText = ''
    this.chat.composer.setInputText(text)
    this.#field?.setText(text, caret)
    this.write()
  }

  /** Where text is inserted into the draft. */
  getCaret = () => Math.max(0, (this.#field?.getCaret() ?? this.fieldText.length) - this.#sentLength)

  /** Inserts brackets for an action, such as "(waves)", and puts the caret between them. */
  wrapParens(at: number) {
    const { inputText } = this.chat.composer
    this.edit(`${inputText.slice(0, at)}()${inputText.slice(at)}`, at + 1)
  }

  /** Writes into the draft which outfit the role should wear. */
  insertOutfit(outfit: Outfit | undefined) {
    const { inputText } = this.chat.composer
    const { text, cursor } = insertClothingPrompt(inputText, outfit?.clothName ?? '', this.getCaret())
    this.edit(text, cursor)
  }

  editSuggestion(text: string) {
    this.edit(text, text.length)
  }

  /** After sending, returns to the keyboard. */
  async sendSuggestion(text: string) {
    const isSent = await this.chat.sendEntry.onSendSuggestion(text)
    if (isSent && this.panel === REPLY_SUGGESTION_PANEL) this.write()
  }
}

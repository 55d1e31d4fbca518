import { makeAutoObservable, reaction } from 'mobx'
import { background } from '../../../core/background'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import { isAndroid } from '../../../native/platform'
import type { ChatTextField } from '../../../native/views/NativeChatTextInput'
import { toast } from '../../../services/Toast'
import { ChatInputBarMode } from '../ChatConstants'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { PhotoPill } from '../replyView/PhotoPill'
import type { ScreenMeasures } from '../screen/ScreenMeasures'
import type { PhotoTurn, PickedPhoto } from '../turn/PhotoTurn'
import type { Round } from '../turn/Round'
import type { SendEntry } from '../turn/SendEntry'
import type { TextTurn } from '../turn/TextTurn'
import type { Thinking } from '../turn/Thinking'
import type { AppBreak } from './AppBreak'
import { PhotoPick } from './album/PhotoPick'
import { getInputLineHeight } from './ChatInputBarStyles'
import type { Composer } from './Composer'
import { ComposerKeyboard } from './ComposerKeyboard'
import type { ComposerRoom } from './ComposerRoom'
import type { ChatModelVM } from './chatModels/ChatModelVM'
import type { ReplySuggestions } from './suggestions/ReplySuggestions'

/** What the composer may ask of the home store. */
interface ChatInputBarHost {
  readonly model: ChatScreenModel
  readonly suggestions: Pick<ReplySuggestions, 'waitingForReplySuggestion'>
  readonly round: Pick<Round, 'roleSpeaking' | 'isUserRound'>
  readonly thinking: Pick<Thinking, 'isAiThinking'>
  readonly turn: Pick<TextTurn, 'sendFailed'>
  readonly photoPill: Pick<PhotoPill, 'pendingChatPhoto'>
  readonly composer: Pick<
    Composer,
    | 'setChatInputBarMode'
    | 'setInputText'
    | 'chatInputBarMode'
    | 'showInputBar'
    | 'keyboardHeight'
    | 'inputText'
  >
  readonly sendEntry: Pick<SendEntry, 'onSendMessage' | 'onSendSuggestion'>
  readonly photoTurn: Pick<PhotoTurn, 'uploadSelectedChatPhoto' | 'selectedChatPhoto'>
  readonly chatModelVM: Pick<ChatModelVM, 'enabled'>
  readonly appBreak: Pick<AppBreak, 'during'>
}

export type Panel = Exclude<ChatInputBarMode, 'textInput'>

const { TEXT_INPUT, ALBUM_PANEL, REPLY_SUGGESTION_PANEL, MODEL_PANEL } = ChatInputBarMode

const FRAME = 16
/** A panel stays until the keyboard that takes its place has risen. */
const KEYBOARD_RISES = 220
/** How long the input box grows or shrinks. */
const RESIZING = 600
/**
 * A keyboard that leaves with its return key is called back for the next words. Nobody reaches for the back key so soon:
 * one that leaves later was put away.
 */
const SENDING = 300
/** A keyboard learns its return key's new meaning only when it comes anew. */
const LEARNING = 50
/** A field that is just being laid out, or that another view still holds back, takes the focus a moment later. */
const LATER_FOCUS = isAndroid ? [FRAME, 50] : [FRAME]

/**
 * The composer while it is open. Under its field stands the keyboard or one panel, which is the home store's
 * `chatInputBarMode` and nothing else; here is what the change from one to the other takes.
 */
export class ChatInputBarVM {
  readonly #chat: ChatInputBarHost
  readonly #room: Pick<ComposerRoom, 'closeInputBar' | 'setResizing'>
  readonly measures: ScreenMeasures
  readonly keyboard = new ComposerKeyboard(this)
  readonly photoPick = new PhotoPick(this)
  #field: ChatTextField | null = null
  #life = new Scope()
  /** What still has to follow on the user's last step; the next step takes its place. */
  readonly #sequel = new Scope()
  #stopResizing = () => {}

  /** The field fills the screen; its return key breaks the line. */
  isFull = false
  /** Of the draft, in points. */
  textHeight = getInputLineHeight()

  constructor(
    chat: ChatInputBarHost,
    room: Pick<ComposerRoom, 'closeInputBar' | 'setResizing'>,
    measures: ScreenMeasures,
  ) {
    this.#chat = chat
    this.#room = room
    this.measures = measures
    makeAutoObservable(
      this,
      { measures: false, keyboard: false, photoPick: false, start: false, setField: false },
      { autoBind: true },
    )
  }

  start() {
    const life = new Scope()
    this.#life = life
    life.own(this.keyboard.start())
    life.own(
      reaction(
        () => this.#chat.composer.chatInputBarMode,
        mode => mode !== TEXT_INPUT && this.#panelOpened(mode),
      ),
    )
    life.own(() => {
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

  /** A phone that is turned closes it, for one even while the camera is open. */
  get isOpen() {
    return this.#chat.composer.showInputBar
  }

  get panel(): Panel | undefined {
    const { chatInputBarMode } = this.#chat.composer
    return chatInputBarMode === TEXT_INPUT ? undefined : chatInputBarMode
  }

  get hasPanel() {
    return this.panel !== undefined || this.photoPick.isPicking
  }

  get appBreak() {
    return this.#chat.appBreak
  }

  get knownHeight() {
    return this.#chat.composer.keyboardHeight
  }

  toggle(panel: Panel) {
    const { chatModelVM, composer, suggestions } = this.#chat
    if (panel === ALBUM_PANEL && !this.photoPick.hasAlbum) return this.#openSystemAlbum()
    if (panel === this.panel) return this.write()
    if (panel === MODEL_PANEL && !chatModelVM.enabled) return
    if (panel === REPLY_SUGGESTION_PANEL && suggestions.waitingForReplySuggestion)
      return toast(t('chat.input.toast.wait_role_reply'))
    composer.setChatInputBarMode(panel)
  }

  /** This phone has no photos to show in a panel: its place stays empty meanwhile. */
  #openSystemAlbum() {
    if (this.photoPick.isOpening()) return
    this.isFull = false
    background(this.photoPick.pickPhoto('album'), 'pick a photo')
    this.#chat.composer.setChatInputBarMode(ALBUM_PANEL)
  }

  /** The panel comes up where the keyboard goes down. */
  #panelOpened(panel: Panel) {
    this.#sequel.clear()
    this.keyboard.giveWay()
    if (panel === REPLY_SUGGESTION_PANEL || panel === MODEL_PANEL) this.isFull = false
    this.#field?.blur()
  }

  /** Back to the keyboard, which rises over the panel. */
  write() {
    if (!this.isOpen) return
    this.focus()
    this.#sequel.clear()
    for (const delay of LATER_FOCUS) this.#sequel.after(delay, this.focus)
    this.#coverPanel()
  }

  /** The panel goes once the keyboard covers it. */
  #coverPanel() {
    if (this.panel) this.#sequel.after(KEYBOARD_RISES, this.closePanel)
  }

  closePanel() {
    this.#sequel.clear()
    this.#chat.composer.setChatInputBarMode(TEXT_INPUT)
  }

  /** The user has tapped into the field. */
  focused() {
    if (this.panel) this.write()
  }

  /** Android's field is slow to take the focus back from a panel. */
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

  /** Words that were read give way to a long draft: it would push them over the role's face. */
  get isReplyInTheWay() {
    const { round, thinking, turn, photoPill } = this.#chat
    const isAnswering = round.roleSpeaking || round.isUserRound || thinking.isAiThinking
    const isRead = !isAnswering && !turn.sendFailed && !photoPill.pendingChatPhoto
    return isRead && this.textHeight > 2 * getInputLineHeight()
  }

  // What is sent

  upload(photo: PickedPhoto) {
    return this.#chat.photoTurn.uploadSelectedChatPhoto(photo)
  }

  submit() {
    if (this.isFull) return
    const { sendEntry } = this.#chat
    this.keyboard.keepUp(SENDING)
    if (this.#chat.composer.inputText.trim() || this.#chat.photoTurn.selectedChatPhoto)
      background(sendEntry.onSendMessage(), 'send a message')
    if (isAndroid) this.write()
  }

  /** Changes the draft, and the caret with it. */
  edit(text: string, caret: number) {
    this.#chat.composer.setInputText(text)
    this.#field?.setText(text, caret)
    this.write()
  }

  /** Where something put into the draft goes. */
  getCaret = () => this.#field?.getCaret() ?? this.#chat.composer.inputText.length

  /** Room for what the user does rather than says. */
  wrapParens(at: number) {
    const { inputText } = this.#chat.composer
    this.edit(`${inputText.slice(0, at)}()${inputText.slice(at)}`, at + 1)
  }

  editSuggestion(text: string) {
    this.edit(text, text.length)
  }

  /** Once it is sent, the keyboard comes back for the next words. */
  async sendSuggestion(text: string) {
    const isSent = await this.#chat.sendEntry.onSendSuggestion(text)
    if (isSent && this.panel === REPLY_SUGGESTION_PANEL) this.write()
  }
}

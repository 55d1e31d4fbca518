import { action } from 'mobx'
import { assertNever } from '../../../core/assertNever'
import { background } from '../../../core/background'
import { createLog } from '../../../core/log'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import { type IncomingFrame, type ReplyFrame, readFrame, subtitleOf, type TtsFrame } from '../frames'

const log = createLog('FrameDispatcher')

/** Passes each frame from the server to the part that handles it. */
export class FrameDispatcher {
  readonly #chat
  readonly #model: ChatScreenModel
  /** Voice packets since the last text frame. */
  #voice = 0

  constructor(chat: ChatVM, model: ChatScreenModel) {
    this.#chat = chat
    this.#model = model
  }

  /** Voice packets arrive about twenty times a second: the log has their number with the next text frame. */
  handleSocketMessage = action((data: string | Uint8Array) => {
    if (typeof data !== 'string') {
      this.#voice += 1
      const { talk, turn, voice } = this.#chat
      if (talk.isPressTalking) voice.speakOver()
      else if (!turn.ignoresReplies() && voice.playIncomingAudioBinary(data)) turn.voiceReceived()
      return
    }
    const frame = readFrame(data)
    const state = frame && 'state' in frame ? frame.state : undefined
    log.info('frame', {
      type: frame?.type ?? 'unknown',
      state,
      voice: this.#voice || undefined,
      length: data.length,
    })
    this.#voice = 0
    if (frame) background(this.#handle(frame), `handle ${frame.type}`)
  })

  async #handle(frame: IncomingFrame): Promise<void> {
    switch (frame.type) {
      case 'hello':
        return this.#greeted(frame.session_id ?? '')
      case 'device_text_status':
        return this.#chat.turn.handleTextReplyStatus(frame)
      case 'tts':
      case 'reply':
        return this.#receiveReply(frame)
      case 'stt':
        return this.#showSpeech(frame.text ?? '')
      case 'emoji':
        return this.#showEmoji(frame.emoji)
      case 'ready_new':
        return this.#chat.scene.ready.onReadyNew(frame)
      case 'scene_checked':
        return this.#chat.scene.onSceneChecked(frame)
      case 'storyboard':
        return this.#chat.scene.storyboards.onStoryboard(frame)
      case 'iot':
        return this.#chat.commands.obey(frame)
      default:
        return assertNever(frame)
    }
  }

  #greeted(sessionId: string) {
    this.#chat.connection.setGreeted(true)
    this.#chat.voice.greeted()
    this.#model.greeted(sessionId)
    this.#chat.session.greeted(sessionId)
    this.#chat.turn.serverMovedOn()
  }

  #receiveReply(frame: TtsFrame | ReplyFrame) {
    const { sessionId } = this.#model
    const isOfAnotherSession = frame.session_id && sessionId && frame.session_id !== sessionId
    if (isOfAnotherSession || this.#chat.turn.ignoresReplies()) return
    if (frame.type === 'reply') {
      if (this.#chat.voice.handleReply(frame)) this.#chat.turn.replyReceived(frame, false)
      return
    }
    if (!this.#chat.voice.handleTts(frame)) return
    const hasWords = subtitleOf(frame) !== ''
    // Speech was understood if she begins to answer, but stays unanswered until she says something.
    if (frame.state === 'start' && this.#chat.talk.isAwaited) this.#chat.talk.speechRecognised()
    else if (frame.state === 'start') this.#chat.session.expectReply()
    this.#chat.turn.replyReceived(frame, hasWords)
    if (hasWords) this.#chat.clips.resumeNativePlayback()
    // A laugh, a sigh, or the end of a reply: she is seen, as when she speaks.
    if (frame.text === '') this.#chat.clips.setIsCalmMode(false)
    // The server has counted the message by now, so the number of free messages is up to date.
    if (frame.state === 'start' || frame.text === '') this.#chat.trial.reqRemainDialogCount()
  }

  /** Shows the user's spoken words, as the server understood them. */
  #showSpeech(text: string) {
    this.#chat.talk.speechRecognised()
    this.#chat.turn.clearTextReply()
    this.#chat.turn.serverMovedOn()
    this.#chat.voice.silence()
    this.#chat.round.showUserWords(text)
  }

  /** The server sends the role's expression before the reply. */
  #showEmoji(emoji = '') {
    this.#chat.session.faceChanged()
    if (emoji && this.#chat.voice.outfitReactionToken === undefined)
      background(this.#chat.clips.pushEmoji(emoji), 'show an expression')
    this.#chat.socket.sendJson({ type: 'wait_callback', session_id: this.#model.sessionId })
  }
}

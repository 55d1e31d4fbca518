import { createLog } from '../../../core/log'
import { t } from '../../../i18n/KeyedI18n'
import { RecordBridge } from '../../../native/media/recorder'
import { toast } from '../../../services/Toast'
import type { ChatVM } from '../ChatVM'
import { closeRecorder } from './closeRecorder'
import type { Press, SpeechInput } from './SpeechInput'

const log = createLog('ServerSpeech')

/** Streams the user's speech to the server, which recognises it. */
export class ServerSpeech implements SpeechInput {
  readonly #chat: ChatVM
  #hasSound = false
  /** The session in which the user has spoken, until the server sends the recognised words. */
  #spokenIn?: string

  constructor(chat: ChatVM) {
    this.#chat = chat
  }

  /** The user waits for a reply to speech that the server hasn't recognised yet. */
  get isUnheard() {
    const { model, thinking } = this.#chat
    return this.#spokenIn === model.sessionId && thinking.isAiThinking
  }

  /** The server has sent the recognised words. */
  speechRecognised() {
    this.#spokenIn = undefined
  }

  /**
   * Returns the function that stops listening. The listener runs about twenty times a second while recording: it must
   * neither log nor change observable state.
   */
  start = () =>
    RecordBridge.addRecordListener(packet => {
      if (this.#chat.talk.isPressTalking && this.#chat.socket.sendAudio(packet)) this.#hasSound = true
    })

  async listen(press: Press) {
    this.#hasSound = false
    const { session, chatModelVM, talk } = this.#chat
    if (!session.sendListenState(chatModelVM.listenModelId(), press.button))
      throw new Error(t('chat.toast.msg_send_network_error'))
    // Not awaited: after a short press the user may press again at once.
    RecordBridge.startRecord().catch(error => {
      log.error('the microphone did not open', { error })
      if (press.isHeld) talk.failed(new Error(t('chat.toast.microphone_failed')))
    })
  }

  send({ button }: Press) {
    const { model, socket, turn, thinking, funnel } = this.#chat
    const closed = closeRecorder()
    if (!this.#stopListening()) {
      funnel.sendFailed('voice')
      toast(t('chat.toast.msg_send_network_error'))
    } else if (this.#hasSound) {
      turn.clearTextReply()
      this.#spokenIn = model.sessionId
      const by = { method: 'voice', engine: 'cloud' } as const
      thinking.dispatched({ contentType: 'audio', buttonType: button, by })
      socket.watchdog.expectAnswer()
    } else {
      turn.interrupted()
      toast(t('chat.toast.stt_no_content'))
    }
    return closed
  }

  cancel() {
    const closed = closeRecorder()
    if (this.#stopListening()) this.#chat.session.sendAbort()
    this.#chat.turn.interrupted()
    return closed
  }

  #stopListening = () =>
    this.#chat.socket.sendJson({ session_id: this.#chat.model.sessionId, type: 'listen', state: 'stop' })
}

import { makeObservable, observable, runInAction } from 'mobx'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { RecordBridge } from '../../../native/media/recorder'
import { toast } from '../../../services/Toast'
import { ANSWER_TIMEOUT_MS } from '../ChatConstants'
import type { ChatVM } from '../ChatVM'
import { closeRecorder } from './closeRecorder'
import type { Press, SpeechInput } from './SpeechInput'

const log = createLog('ServerSpeech')

/**
 * Time for the server to send the recognised words; then the role can be touched again. It never answers speech that it
 * didn't understand.
 */
const RECOGNITION_TIMEOUT = 5 * SECOND
/** Further wait before the user is told: on slow lines the words may still come. */
const GRACE = 5 * SECOND

/** Streams the user's speech to the server, which recognises it. */
export class ServerSpeech implements SpeechInput {
  readonly #chat
  #hasSound = false
  readonly #recognising = new Scope()
  /** What has become of the last words on the server. */
  outcome: 'pending' | 'understood' | 'unclear' = 'unclear'

  constructor(chat: ChatVM) {
    this.#chat = chat
    makeObservable(this, { outcome: observable })
  }

  /**
   * Returns the function that stops listening. The listener runs about twenty times a second while recording: it must
   * neither log nor change observable state.
   */
  start = () => {
    const life = new Scope()
    life.own(this.#recognising.clear)
    life.own(
      RecordBridge.addRecordListener(packet => {
        if (this.#chat.talk.isPressTalking && this.#chat.socket.sendAudio(packet)) this.#hasSound = true
      }),
    )
    return life.end
  }

  became(outcome: ServerSpeech['outcome']) {
    this.#recognising.clear()
    runInAction(() => (this.outcome = outcome))
  }

  /** The role thinks until she answers. If she never does, the user is told: speech has no retry. */
  understood() {
    const { talk, thinking } = this.#chat
    this.became('understood')
    if (!talk.isAwaited) return
    thinking.begin(ANSWER_TIMEOUT_MS + SECOND)
    this.#recognising.after(ANSWER_TIMEOUT_MS, () => {
      if (!talk.isAwaited || talk.isCapturing) return
      thinking.stop()
      toast(FitStr('回复失败'))
    })
  }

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
    const { socket, talk, turn, thinking, funnel } = this.#chat
    const closed = closeRecorder()
    if (!this.#stopListening()) {
      funnel.sendFailed('voice')
      toast(t('chat.toast.msg_send_network_error'))
    } else if (this.#hasSound) {
      turn.clearTextReply()
      this.became('pending')
      this.#recognising.after(RECOGNITION_TIMEOUT, () => {
        this.became('unclear')
        this.#recognising.after(GRACE, () => {
          if (talk.isAwaited && !talk.isCapturing) toast(t('chat.toast.stt_no_content'))
        })
      })
      const by = { method: 'voice', engine: 'cloud' } as const
      thinking.dispatched({ contentType: 'audio', buttonType: button, by })
      socket.watchdog.expectAnswer()
    } else {
      turn.interrupted()
      // Earlier words are being answered: a finger has only grazed the button.
      if (!talk.isAnswerDue) toast(t('chat.toast.stt_no_content'))
    }
    return closed
  }

  cancel() {
    const { session, talk, turn, thinking } = this.#chat
    const closed = closeRecorder()
    // Without a sound there is nothing to drop. The abort also ends the answer to earlier words.
    if (this.#stopListening() && this.#hasSound) {
      if (talk.isAnswerDue) toast(FitStr('回复失败'))
      session.sendAbort()
      thinking.stop()
    }
    turn.interrupted()
    return closed
  }

  #stopListening = () =>
    this.#chat.socket.sendJson({ session_id: this.#chat.model.sessionId, type: 'listen', state: 'stop' })
}

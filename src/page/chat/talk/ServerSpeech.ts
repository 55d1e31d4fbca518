import { createLog } from '../../../core/log'
import { t } from '../../../i18n/KeyedI18n'
import { RecordBridge } from '../../../native/media/recorder'
import { toast } from '../../../services/Toast'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ChatModelVM } from '../composer/chatModels/ChatModelVM'
import type { ChatSocket } from '../socket/ChatSocket'
import type { Funnel } from '../turn/Funnel'
import type { TextSession } from '../turn/TextSession'
import type { TextTurn } from '../turn/TextTurn'
import type { Thinking } from '../turn/Thinking'
import { closeRecorder } from './closeRecorder'
import type { Press, SpeechRoad } from './SpeechRoad'

const log = createLog('ServerSpeech')

export interface ServerSpeechHost {
  readonly model: ChatScreenModel
  readonly talk: { readonly isPressTalking: boolean; failed(error: unknown): void }
  readonly socket: Pick<ChatSocket, 'sendJson' | 'sendAudio' | 'watchdog'>
  readonly session: Pick<TextSession, 'sendListenState' | 'sendAbort'>
  readonly chatModelVM: Pick<ChatModelVM, 'listenModelId'>
  readonly turn: Pick<TextTurn, 'clearTextReply' | 'interrupted'>
  readonly thinking: Pick<Thinking, 'dispatched' | 'isAiThinking'>
  readonly funnel: Pick<Funnel, 'sendFailed'>
}

/** The server hears the user while they speak, and knows the words when they have finished. */
export class ServerSpeech implements SpeechRoad {
  readonly #chat: ServerSpeechHost
  #hasSound = false
  /** The session in which somebody has spoken, until the server says what it understood. */
  #spokenIn?: string

  constructor(chat: ServerSpeechHost) {
    this.#chat = chat
  }

  /** Somebody has spoken and waits for the role, and nobody knows yet whether the server has understood. */
  get isUnheard() {
    const { model, thinking } = this.#chat
    return this.#spokenIn === model.sessionId && thinking.isAiThinking
  }

  /** The server has told what it heard. */
  understood() {
    this.#spokenIn = undefined
  }

  /** Returns what ends it. Called some twenty times a second while somebody speaks: no log, and nothing is drawn. */
  start = () =>
    RecordBridge.addRecordListener(packet => {
      if (this.#chat.talk.isPressTalking && this.#chat.socket.sendAudio(packet)) this.#hasSound = true
    })

  async listen(press: Press) {
    this.#hasSound = false
    const { session, chatModelVM, talk } = this.#chat
    if (!session.sendListenState(chatModelVM.listenModelId(), press.button))
      throw new Error(t('chat.toast.msg_send_network_error'))
    // Not awaited: a finger that has left meanwhile may press again at once.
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

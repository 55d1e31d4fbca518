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
import type { Press, SpeechRoad } from './SpeechRoad'

const log = createLog('ServerSpeech')

export interface ServerSpeechHost {
  readonly model: ChatScreenModel
  readonly talk: { readonly isPressTalking: boolean }
  readonly socket: Pick<ChatSocket, 'sendJson' | 'sendAudio'>
  readonly session: Pick<TextSession, 'sendListenState' | 'sendAbort'>
  readonly chatModelVM: Pick<ChatModelVM, 'listenModelId'>
  readonly turn: Pick<TextTurn, 'clearTextReply'>
  readonly thinking: Pick<Thinking, 'dispatched'>
  readonly funnel: Pick<Funnel, 'sendFailed'>
}

/** The server hears the user while they speak, and knows the words when they have finished. */
export class ServerSpeech implements SpeechRoad {
  readonly #chat: ServerSpeechHost
  #hasSound = false
  /** Somebody has spoken, and the server hasn't said yet what it understood. */
  isUnheard = false

  constructor(chat: ServerSpeechHost) {
    this.#chat = chat
  }

  /** Returns what ends it. Called some twenty times a second while somebody speaks: no log, and nothing is drawn. */
  start = () =>
    RecordBridge.addRecordListener(packet => {
      if (this.#chat.talk.isPressTalking && this.#chat.socket.sendAudio(packet)) this.#hasSound = true
    })

  async listen({ button }: Press) {
    this.#hasSound = false
    this.isUnheard = false
    this.#chat.session.sendListenState(this.#chat.chatModelVM.listenModelId(), button)
    RecordBridge.startRecord()
  }

  send({ button }: Press) {
    const { turn, thinking, funnel } = this.#chat
    const closed = this.#close()
    if (!this.#stopListening()) {
      funnel.sendFailed('voice')
      toast(t('chat.toast.msg_send_network_error'))
    } else if (this.#hasSound) {
      turn.clearTextReply()
      this.isUnheard = true
      const by = { method: 'voice', engine: 'cloud' } as const
      thinking.dispatched({ contentType: 'audio', buttonType: button, by })
    } else toast(t('chat.toast.stt_no_content'))
    return closed
  }

  cancel() {
    const closed = this.#close()
    if (this.#stopListening()) this.#chat.session.sendAbort()
    return closed
  }

  async #close() {
    try {
      await RecordBridge.stopRecord()
    } catch (error) {
      log.error('the microphone did not close', { error })
      RecordBridge.releaseResource()
    }
  }

  #stopListening = () =>
    this.#chat.socket.sendJson({ session_id: this.#chat.model.sessionId, type: 'listen', state: 'stop' })
}

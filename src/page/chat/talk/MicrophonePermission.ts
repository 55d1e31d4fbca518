import { BaseConfig } from '../../../config/BaseConfig'
import { createLog } from '../../../core/log'
import { t } from '../../../i18n/KeyedI18n'
import { tooOld } from '../../../native/host/tooOld'
import { RecordBridge } from '../../../native/media/recorder'
import { isIOS } from '../../../native/platform'
import { Router } from '../../../navigation/Router'
import { toast, toastError } from '../../../services/Toast'
import type { ChatVM } from '../ChatVM'

const log = createLog('MicrophonePermission')

/**
 * Checks and requests access to the microphone. The press that triggers the system's question never records, because
 * the finger is needed for the answer; a toast then tells the user to press again.
 */
export class MicrophonePermission {
  readonly #chat
  /** Cached result; the user may change the setting while the app is in the background. */
  #isGranted = false
  isChecking = false

  constructor(chat: Pick<ChatVM, 'clips' | 'sharedAlert'>) {
    this.#chat = chat
  }

  async check(): Promise<boolean> {
    if (this.#isGranted) return true
    if (this.isChecking) return false
    if (!RecordBridge.hasRecordModule) {
      await tooOld().catch(toastError)
      return false
    }
    this.isChecking = true
    try {
      const state = await RecordBridge.checkPermission()
      log.info('checked', { state })
      if (state === 'granted') this.#isGranted = true
      else if (state === 'undecided') await this.#ask()
      else this.#explain()
      return state === 'granted'
    } finally {
      this.isChecking = false
    }
  }

  async #ask() {
    const isGranted = await RecordBridge.requestPermission()
    log.info('asked', { isGranted })
    if (isGranted) toast(t('chat.hold_bar.btn.hold_to_speak'))
    if (!isIOS) return
    this.#isGranted = isGranted
    // iOS pauses the role's clip during the question.
    this.#chat.clips.resumeNativePlayback()
  }

  /** After a refusal only the system's settings can allow it. */
  #explain() {
    this.#chat.sharedAlert.showAlert({
      title: t('common.title.reminder'),
      message: t('chat.mic_permission.message'),
      confirmText: t('chat.mic_permission.btn.go_settings'),
      isNotice: true,
      onConfirm: () => Router.runURIAction(`${BaseConfig.scheme}://systemSettings`),
    })
  }

  /** Called when the app becomes active: the user may have changed the settings. */
  forget() {
    this.#isGranted = false
  }
}

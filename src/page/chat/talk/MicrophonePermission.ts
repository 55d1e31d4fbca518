import type { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { BaseConfig } from '../../../config/BaseConfig'
import { createLog } from '../../../core/log'
import { t } from '../../../i18n/KeyedI18n'
import { RecordBridge } from '../../../native/media/recorder'
import { isIOS } from '../../../native/platform'
import { Router } from '../../../navigation/Router'
import { toast } from '../../../services/Toast'
import type { Clips } from '../clips/Clips'

const log = createLog('MicrophonePermission')

export interface MicrophonePermissionHost {
  readonly clips: Pick<Clips, 'resumeNativePlayback'>
  readonly sharedAlert: Pick<ScreenAlert, 'showAlert'>
}

/** Whether the app may listen. The press that has to ask first never records, as the finger
 * was busy with the answer; people are told that they can speak now. */
export class MicrophonePermission {
  readonly #chat: MicrophonePermissionHost
  /** As it was found last; the settings may change it while the app is away. */
  #isGranted = false
  isChecking = false

  constructor(chat: MicrophonePermissionHost) {
    this.#chat = chat
  }

  async check(): Promise<boolean> {
    if (this.#isGranted) return true
    if (this.isChecking) return false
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
    // The system halts the role's clip while it asks.
    this.#chat.clips.resumeNativePlayback()
  }

  /** It was refused before: only the system's settings change that. */
  #explain() {
    this.#chat.sharedAlert.showAlert({
      title: t('common.title.reminder'),
      message: t('chat.mic_permission.message'),
      confirmText: t('chat.mic_permission.btn.go_settings'),
      isNotice: true,
      onConfirm: () => Router.runURIAction(`${BaseConfig.scheme}://systemSettings`),
    })
  }

  /** The app comes back: people may have been in the settings. */
  forget() {
    this.#isGranted = false
  }
}

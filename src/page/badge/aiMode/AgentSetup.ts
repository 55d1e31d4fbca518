import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { createLog } from '../../../core/log'
import { t, tOr } from '../../../i18n/KeyedI18n'
import { clipboard } from '../../../native/clipboard'
import { DccDeviceApi, type DeviceBaseInfo } from '../../../services/devices/DccDeviceApi'
import { nameOfDevice } from '../../../services/devices/DeviceListService'
import { keepLoaded } from '../../../services/keepLoaded'
import { ServerRecord } from '../../../services/lists/ServerRecord'
import { ApiClient } from '../../../services/requests/ApiClient'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { toast, toastError } from '../../../services/Toast'

const log = createLog('AgentSetup')

const TOKEN = '$aiToken'

/** Keys of the remote configuration and of its translations, by the computer's system. */
const COMPUTERS = {
  mac: {
    command: 'openClawInstallCmdMac',
    description: 'openClawDetailSectionDescMac',
    text: 'apollo.open_claw.section_desc_mac',
  },
  win: {
    command: 'openClawInstallCmdWin',
    description: 'openClawDetailSectionDescWin',
    text: 'apollo.open_claw.section_desc_win',
  },
} as const
export type ComputerKind = keyof typeof COMPUTERS

/**
 * Connects the user's own AI agent to a badge: a command to run on the agent's computer, and a test of the connection.
 */
export class AgentSetup {
  readonly #toySn: string
  readonly #deviceName: string
  readonly #record = new ServerRecord(async () => {
    const params = { withConfig: true }
    return (await DccDeviceApi.query<DeviceBaseInfo>('queryDeviceBaseInfo', this.#toySn, params)).data ?? {}
  })
  config: Record<string, unknown> = {}

  constructor({ toySn = '', deviceName = '' }: { toySn?: string; deviceName?: string }) {
    this.#toySn = toySn
    this.#deviceName = deviceName
    makeAutoObservable(this, { config: observableRef }, { autoBind: true })
  }

  start() {
    return keepLoaded(this.load)
  }

  /** Requests what is missing. */
  load() {
    const isConfigured = Object.keys(this.config).length > 0
    const isKnown = !this.#toySn || Boolean(this.badge.aiToken)
    return Promise.all([isConfigured || this.reqInstallCmdConfig(), isKnown || this.#record.load()])
  }

  /** Empty until the server has answered. */
  get badge(): DeviceBaseInfo {
    return this.#record.value ?? {}
  }

  async reqInstallCmdConfig() {
    const keys = Object.values(COMPUTERS).flatMap(({ command, description }) => [command, description])
    try {
      const config = await RemoteConfigCache.requestConfigs(keys)
      runInAction(() => (this.config = config))
    } catch (error) {
      log.warn('the install commands are not known', { error })
    }
  }

  get deviceName() {
    return this.badge.serialNumber
      ? nameOfDevice(this.badge.userToyName || this.#deviceName)
      : this.#deviceName
  }

  /**
   * The install command with the badge's token filled in. Empty while the command, or a token that it needs, is
   * unknown.
   */
  command(kind: ComputerKind): string {
    const template = this.config[COMPUTERS[kind].command]
    const { aiToken } = this.badge
    if (typeof template !== 'string' || (template.includes(TOKEN) && !aiToken)) return ''
    return template.replaceAll(TOKEN, () => aiToken ?? '')
  }

  /** The server's translation, else its untranslated text, else the app's own. */
  description(kind: ComputerKind): string {
    const { description, text } = COMPUTERS[kind]
    const words = this.config[description]
    const hasWords = typeof words === 'string' && words !== ''
    return tOr(text, hasWords ? words : t('openClaw.text.execute_the_following_command_in'))
  }

  copy(kind: ComputerKind) {
    void clipboard.setText(this.command(kind))
    toast(t('accountInfo.toast.copied'))
  }

  async onTestConnection() {
    const { aiToken } = this.badge
    // Retries requests that failed.
    void this.load()
    if (!aiToken) return toast(t('openClaw.toast.please_wait_device_information_is'))
    try {
      const { data } = await ApiClient.query<{ aiMode?: string; clawStatus?: string }>(
        '/api/dcc/dcc/device/queryDeviceBaseInfoByToken',
        { token: aiToken },
      )
      const isConnected = data?.aiMode === 'openclaw' && data.clawStatus === 'online'
      toast(
        t(isConnected ? 'openClaw.toast.openclaw_is_connected' : 'openClaw.toast.openclaw_is_not_connected'),
      )
    } catch (error) {
      toastError(error)
    }
  }
}

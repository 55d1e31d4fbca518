import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { createLog } from '../../../core/log'
import { t, tOr } from '../../../i18n/KeyedI18n'
import { clipboard } from '../../../native/clipboard'
import { DccDeviceApi, type DeviceBaseInfo } from '../../../services/devices/DccDeviceApi'
import { nameOfDevice } from '../../../services/devices/DeviceListService'
import { ServerRecord } from '../../../services/lists/ServerRecord'
import { ApiClient } from '../../../services/requests/ApiClient'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { toast, toastError } from '../../../services/Toast'

const log = createLog('AgentSetup')

const TOKEN = '$aiToken'

/** What the server offers for each kind of computer. */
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

/** How the user's own agent gets hold of a badge: a command to run on its computer, and a test whether that worked. */
export class AgentSetup {
  readonly #toySn: string
  readonly #deviceName: string
  readonly #record = new ServerRecord(async () => {
    const params = { withConfig: true }
    return (await DccDeviceApi.request<DeviceBaseInfo>('queryDeviceBaseInfo', this.#toySn, params)).data ?? {}
  })
  config: Record<string, unknown> = {}

  constructor({ toySn = '', deviceName = '' }: { toySn?: string; deviceName?: string }) {
    this.#toySn = toySn
    this.#deviceName = deviceName
    makeAutoObservable(this, { config: observableRef }, { autoBind: true })
  }

  /** What isn't there yet, and isn't on its way. */
  load() {
    if (!Object.keys(this.config).length) void this.reqInstallCmdConfig()
    if (this.#toySn && !this.badge.aiToken && !this.#record.isLoading) void this.#record.load()
  }

  /** Empty until it's known. */
  get badge(): DeviceBaseInfo {
    return this.#record.value ?? {}
  }

  async reqInstallCmdConfig() {
    const keys = Object.values(COMPUTERS).flatMap(({ command, description }) => [command, description])
    try {
      const config = await RemoteConfigCache.requestConfigs(keys)
      runInAction(() => {
        this.config = config
      })
    } catch (error) {
      log.warn('the install commands are not known', { error })
    }
  }

  get deviceName() {
    return this.badge.serialNumber
      ? nameOfDevice(this.badge.userToyName || this.#deviceName)
      : this.#deviceName
  }

  /** With the badge's own token in every place that wants it; empty as long as that isn't known. */
  command(kind: ComputerKind): string {
    const template = this.config[COMPUTERS[kind].command]
    const { aiToken } = this.badge
    if (typeof template !== 'string' || (template.includes(TOKEN) && !aiToken)) return ''
    return template.replaceAll(TOKEN, () => aiToken ?? '')
  }

  /** The server's translation, else its words, else the app's. */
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
    // One of the questions may have got lost.
    this.load()
    if (!aiToken) return toast(t('openClaw.toast.please_wait_device_information_is'))
    try {
      const { data } = await ApiClient.doPostRequest<{ aiMode?: string; clawStatus?: string }>(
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

import { when } from 'mobx'
import { Linking } from 'react-native'
import { LoadingManager } from '../components/LoadingManager'
import { AppConfig } from '../config/AppConfig'
import { BaseConfig } from '../config/BaseConfig'
import { Services } from '../config/Constants'
import { MarketConfig } from '../config/MarketConfig'
import { background } from '../core/background'
import { isGreaterVersion } from '../core/isGreaterVersion'
import { createLog } from '../core/log'
import { t } from '../i18n/KeyedI18n'
import { appPackage } from '../native/host/appPackage'
import { deviceBrand, isAndroid, OS } from '../native/platform'
import { Router } from '../navigation/Router'
import { UserCenter } from '../services/account/UserCenter'
import { ApiClient } from '../services/requests/ApiClient'
import { ServiceManager } from '../services/requests/ServiceManager'
import { toast } from '../services/Toast'
import { updateChannel } from '../services/updates/UpdateChannel'
import { updateSync } from '../services/updates/UpdateSync'
import { versionPolicy } from '../services/updates/VersionPolicy'
import { MessageModal } from './MessageModal'
import { ScriptUpdateModal } from './ScriptUpdateModal'

const log = createLog('AppUpdateManager')

/** A newer host app, as the download page knows it. */
interface NativeUpdate {
  open?: boolean
  version?: string
  content?: string
  force_update?: boolean
  force_update_version?: string
  download_url?: string
}

/** Our own package: it needs no shop. */
const OWN_PACKAGE = 'horvel_app.apk'

/** Whether a newer host app is offered, and whether it may be declined. */
export function offerOf(
  { open, version, force_update, force_update_version }: NativeUpdate,
  installed: string,
): 'none' | 'offered' | 'forced' {
  if (!open || !version || !isGreaterVersion(installed, version)) return 'none'
  // Who forces an update has to say on whom.
  if (force_update && !force_update_version) return 'none'
  return force_update && isGreaterVersion(installed, force_update_version) ? 'forced' : 'offered'
}

/** Looks for a newer app: in China first for the host app, which the user installs; then for its script. */
class UpdateCheck {
  #running = false
  #stopWaiting = () => {}

  /** With the app's start; abroad the shops do it. Resolves with false when nobody could be asked. */
  atStart = async (): Promise<boolean> =>
    AppConfig.IS_DEBUG || !MarketConfig.isChina || this.#once(() => this.#offerHostApp(false))

  /** The user asks, and gets an answer in any case. */
  check = (): Promise<unknown> =>
    this.#once(async () => {
      await new LoadingManager().attempt(async () => {
        if (!(MarketConfig.isChina && (await this.#offerHostApp(true)))) await this.#offerScript()
      })
    })

  async #once(work: () => Promise<unknown>): Promise<boolean> {
    if (this.#running) return true
    this.#running = true
    try {
      await work()
      return true
    } catch (error) {
      log.warn('nothing heard of updates', { error })
      return false
    } finally {
      this.#running = false
    }
  }

  /** True when there was one to offer. */
  #offerHostApp = async (isAsked: boolean): Promise<boolean> => {
    this.#stopWaiting()
    const region = ServiceManager.getService() === Services.America ? 'America' : 'China'
    const words = `locale=${UserCenter.getLanguageKey()}&brand=${deviceBrand}`
    const { data: update } = await ApiClient.doGetRequest<NativeUpdate>(
      `${AppConfig.APP_NATIVE_CHECK_URL[region][OS]}?${words}`,
    )
    if (isAndroid && !(await appPackage.isOfficialChannel())) return false
    const offer = update ? offerOf(update, BaseConfig.nativeVersion) : 'none'
    if (!update || offer === 'none') return false
    const isForced = offer === 'forced'
    const show = () =>
      MessageModal.push({
        title: t('appUpdateManger.title.version_update').toUpperCase(),
        message: update.content,
        buttonTitles: [t('appUpdateManger.title.update')],
        onButtonClicks: [
          () => void openDownload(update.download_url || AppConfig.APP_DOWNLOAD_URL[region][OS]),
        ],
        showCloseBtn: !isForced,
        allowActionDismiss: !isForced,
      })
    if (isAsked || isForced) await show()
    // Nobody asked for it: it doesn't come over what people have just opened.
    else this.#stopWaiting = when(Router.isHomeUncovered, () => background(show(), 'offer a newer app'))
    return true
  }

  async #offerScript() {
    await versionPolicy.load()
    if (!versionPolicy.mayUpdate) return toast('当前为最新版本')
    // Who can't ask doesn't know whether there is a newer one.
    if (!(await updateChannel.configure())) throw new Error('')
    const update = await updateChannel.checkForUpdate()
    const isInstalled = updateSync.status === 'installed'
    if (update || isInstalled) await ScriptUpdateModal.push({ isInstalled })
    else toast('当前为最新版本')
  }
}

async function openDownload(address: string) {
  if (isAndroid && address.includes(OWN_PACKAGE))
    try {
      return await appPackage.install({ url: address, title: '新版本' })
    } catch {
      toast('跳转下载')
    }
  await Linking.openURL(address).catch(() => toast('下载地址错误,请重试'))
}

export const AppUpdateManager = new UpdateCheck()

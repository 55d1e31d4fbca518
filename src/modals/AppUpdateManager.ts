import { when } from 'mobx'
import { Linking } from 'react-native'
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
import { AppRestart } from '../services/AppRestart'
import { UserCenter } from '../services/account/UserCenter'
import { LoadingManager } from '../services/LoadingManager'
import { ApiClient } from '../services/requests/ApiClient'
import { ServiceManager } from '../services/requests/ServiceManager'
import { toast } from '../services/Toast'
import { updateChannel } from '../services/updates/UpdateChannel'
import { updateSync } from '../services/updates/UpdateSync'
import { versionPolicy } from '../services/updates/VersionPolicy'
import { MessageModal } from './MessageModal'
import { ScriptUpdateModal } from './ScriptUpdateModal'

const log = createLog('AppUpdateManager')

/** The newest host app, as the update service describes it. */
interface NativeUpdate {
  open?: boolean
  version?: string
  content?: string
  force_update?: boolean
  force_update_version?: string
  download_url?: string
}

/** File name of our own Android package, which the app can install without a store. */
const OWN_PACKAGE = 'horvel_app.apk'

/** Returns whether to offer the update, and whether the user can decline it. */
export function offerOf(
  { open, version, force_update, force_update_version }: NativeUpdate,
  installed: string,
): 'none' | 'offered' | 'forced' {
  if (!open || !version || !isGreaterVersion(installed, version)) return 'none'
  // A forced update without the version below which it applies is ignored.
  if (force_update && !force_update_version) return 'none'
  return force_update && isGreaterVersion(installed, force_update_version) ? 'forced' : 'offered'
}

/** Checks for updates: first for the host app (China only), then for the script. */
class UpdateCheck {
  #running = false
  #stopWaiting = () => {}

  /**
   * Checks for a newer host app at start-up, in China only: elsewhere the stores update it. Resolves with false if the
   * request failed.
   */
  atStart = async (): Promise<boolean> =>
    AppConfig.IS_DEBUG || !MarketConfig.isChina || this.#once(() => this.#offerHostApp(false))

  /** Checks on the user's request, and always shows a result. */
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

  /** Resolves with true if an update was offered. */
  #offerHostApp = async (isAsked: boolean): Promise<boolean> => {
    this.#stopWaiting()
    const region = ServiceManager.getService() === Services.America ? 'America' : 'China'
    const words = `locale=${UserCenter.getLanguageKey()}&brand=${deviceBrand}`
    const { data: update } = await ApiClient.get<NativeUpdate>(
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
    // An optional update found at start-up waits until the home screen is uncovered and the user isn't writing there.
    else
      this.#stopWaiting = when(
        () => Router.isHomeUncovered() && AppRestart.isHarmless,
        () => background(show(), 'offer a newer app'),
      )
    return true
  }

  async #offerScript() {
    await versionPolicy.load()
    if (!versionPolicy.mayUpdate) return toast('当前为最新版本')
    // Without the update service "up to date" would be a guess, so the check fails.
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

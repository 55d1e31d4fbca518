import { type Service, Services } from '../../../config/Constants'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { LanguageKey } from '../../../i18n/texts'
import { AppRestart } from '../../../services/AppRestart'
import { UserCenter } from '../../../services/account/UserCenter'
import { CustomEnvTool, type DebugEnvType } from '../../../services/requests/CustomEnvTool'
import { ServiceManager } from '../../../services/requests/ServiceManager'
import { toast, toastError } from '../../../services/Toast'

/** Gives storage and host time to store the choice before the restart. */
const SOON = 0.3 * SECOND
const AFTER_READING = 2 * SECOND

export const currentEnvironment = (): DebugEnvType =>
  ServiceManager.isOnline() ? 'PROD' : ServiceManager.isTest() ? 'TEST' : 'DEBUG'

/** Stores the environment and restarts the app with it. */
export async function switchEnvironment(environment: DebugEnvType) {
  if (environment === currentEnvironment()) return
  try {
    await CustomEnvTool.choose(environment)
  } catch {
    return
  }
  const name = environment === 'PROD' ? '线上环境' : '测试环境'
  const life = new Scope()
  life.after(SOON, () => toast(`【${name}】已设置，请稍后重启`))
  await life.pause(AFTER_READING)
  await AppRestart.begin()
}

export async function switchRegion(region: Service) {
  if (region === ServiceManager.getService()) return
  try {
    const language = region === Services.China ? LanguageKey.zhCN : LanguageKey.enUS
    await UserCenter.cacheLanguage(language)
    ServiceManager.setService(region)
    await new Scope().pause(SOON)
    await AppRestart.begin()
  } catch (error) {
    toastError(error)
  }
}

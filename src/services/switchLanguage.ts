import { t } from '../i18n/KeyedI18n'
import type { LanguageKey } from '../i18n/texts'
import { AppRestart } from './AppRestart'
import { UserCenter } from './account/UserCenter'
import { toast } from './Toast'

/** Stores the language and restarts the app with it. */
export async function switchLanguage(language: LanguageKey): Promise<void> {
  if (language === UserCenter.getLanguageKey()) return
  if (await UserCenter.changeAppLanguage(language)) await AppRestart.begin()
  else toast(t('chat.toast.setting_failed'))
}

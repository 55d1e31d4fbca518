import { t } from '../i18n/KeyedI18n'
import type { LanguageKey } from '../i18n/texts'
import { AppRestart } from './AppRestart'
import { UserCenter } from './account/UserCenter'
import { toast } from './Toast'

/** The app speaks another language from its next start on, which is now. */
export async function switchLanguage(language: LanguageKey): Promise<void> {
  if (language === UserCenter.getLanguageKey()) return
  if (await UserCenter.changeAppLanguage(language)) await AppRestart.begin()
  else toast(t('chat.toast.setting_failed'))
}

import { t } from '../i18n/KeyedI18n'
import type { LanguageKey } from '../i18n/texts'
import { AppRestart } from './AppRestart'
import { toast } from './Toast'
import { UserCenter } from './UserCenter'

/** The app speaks another language from its next start on, which is now. */
export async function switchLanguage(language: LanguageKey): Promise<void> {
  if (language === UserCenter.getLanguageKey()) return
  if (await UserCenter.changeAppLanguage(language)) await AppRestart.begin()
  else toast(t('chat.toast.setting_failed'))
}

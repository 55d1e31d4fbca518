import type { LanguageKey } from '../i18n/texts'
import { AppRestart } from './AppRestart'
import { UserCenter } from './account/UserCenter'
import { toastError } from './Toast'

/** Stores the language and restarts the app with it. */
export async function switchLanguage(language: LanguageKey): Promise<void> {
  if (language === UserCenter.getLanguageKey()) return
  try {
    await UserCenter.changeAppLanguage(language)
  } catch (error) {
    return toastError(error)
  }
  await AppRestart.begin()
}

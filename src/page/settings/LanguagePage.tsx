import { makeAutoObservable, runInAction } from 'mobx'
import { ScrollView } from 'react-native'
import { ListCard } from '../../components/lists/ListCard'
import { ListRow } from '../../components/lists/ListRow'
import { listContent } from '../../components/lists/listContent'
import { TitledPage } from '../../components/TitledPage'
import { MarketConfig } from '../../config/MarketConfig'
import { background } from '../../core/background'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { LanguageKey } from '../../i18n/texts'
import { basePage } from '../../navigation/basePage'
import { UserCenter } from '../../services/account/UserCenter'
import { switchLanguage } from '../../services/switchLanguage'
import { toast } from '../../services/Toast'

/** Labels are source texts. */
const LANGUAGES = [
  ['英语', LanguageKey.enUS],
  ['西班牙语', LanguageKey.esES],
  ['简体中文', LanguageKey.zhCN],
  ['繁體中文', LanguageKey.zhTW],
  ['日本語', LanguageKey.jaJP],
  ['한국어', LanguageKey.koKR],
] as const

class LanguageChoice {
  language = UserCenter.getLanguageKey()

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Restarts the app in the new language. If that fails, the old language is marked again. */
  async choose(language: LanguageKey): Promise<void> {
    // The market ignores other languages: the app would restart in the old one.
    if (!MarketConfig.supportedLanguages.includes(language)) return toast(t('chat.toast.setting_failed'))
    this.language = language
    await switchLanguage(language)
    runInAction(() => (this.language = UserCenter.getLanguageKey()))
  }
}

/** Lists all languages, also those that the market doesn't support. Opened by links only. */
export class LanguagePage extends basePage {
  static override pageName = 'LanguagePage'
  static override options = { eventTitle: '选择语言' }

  readonly #choice = new LanguageChoice()

  _render() {
    const { language, choose } = this.#choice
    return (
      <TitledPage title={t('personal.title.select_language')}>
        {() => (
          <ScrollView contentContainerStyle={listContent()}>
            <ListCard>
              {LANGUAGES.map(([label, key]) => (
                <ListRow
                  key={key}
                  testID={key}
                  title={FitStr(label)}
                  isArrowless
                  isSelected={key === language}
                  onPress={() => background(choose(key), 'change the language')}
                />
              ))}
            </ListCard>
          </ScrollView>
        )}
      </TitledPage>
    )
  }
}

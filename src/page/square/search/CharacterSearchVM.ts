import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { Keyboard } from 'react-native'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { background } from '../../../core/background'
import { createLog } from '../../../core/log'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { storage } from '../../../native/files/storage'
import { storedJson } from '../../../native/files/storedJson'
import { PagedList } from '../../../services/lists/PagedList'
import { openOutside } from '../../../services/openOutside'
import { syncRoleLists } from '../../../services/roles/syncRoleLists'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { audienceGender, EXAMPLES, publicRoles } from '../publicRoles'
import type { SquareRole } from '../SquareVM'

const log = createLog('CharacterSearchVM')
const KEY = 'CHARACTER_SEARCH_HISTORY_KEY'
const KEPT = 9

/** Searches when a keyword is submitted, and stores the last ones on the phone. */
export class CharacterSearchVM {
  readonly alert = new ScreenAlert('CharacterSearchPage')
  searchKeyword = ''
  historyList: readonly string[] = []
  /** Whether the results belong to the text in the field. */
  hasSearched = false
  /** The square, from which this screen opens, has usually loaded it. */
  hint = String(RemoteConfigCache.getCachedConfigs(['searchPlaceholder'])?.searchPlaceholder ?? '')
  helpUrl = ''
  /** Keyword of the current results. */
  #wanted = ''
  readonly results = new PagedList<SquareRole>({
    // No toast if the gender can't be loaded: the search works without it.
    fetchPage: async page =>
      publicRoles(page, { keyword: this.#wanted, audienceGender: await audienceGender() }),
    keyOf: ({ id }) => id,
  })

  constructor() {
    makeAutoObservable(this, { historyList: observableRef }, { autoBind: true })
  }

  start() {
    background(this.#loadHistory(), 'load the searches')
    background(this.#loadConfiguration(), 'load the hint')
    const stopListening = syncRoleLists(() => [this.results])
    return () => {
      stopListening()
      this.results.end()
    }
  }

  get placeholder() {
    return FitStr(this.hint || EXAMPLES)
  }

  get showHistorySection() {
    return this.searchKeyword === '' && this.historyList.length > 0
  }

  onKeywordChange(text: string) {
    this.searchKeyword = text
    this.hasSearched = false
    this.results.end()
  }

  /** An empty field searches for its placeholder. */
  async search(keyword = this.searchKeyword): Promise<void> {
    Keyboard.dismiss()
    const wanted = keyword.trim() || this.placeholder
    this.searchKeyword = keyword.trim() ? keyword : wanted
    this.#wanted = wanted
    this.hasSearched = true
    this.#keep([wanted, ...this.historyList.filter(known => known !== wanted)].slice(0, KEPT))
    this.results.change(() => [])
    await this.results.replace()
  }

  askToClear() {
    Keyboard.dismiss()
    this.alert.showAlert({
      title: t('characterSearch.clear_history.title'),
      message: t('characterSearch.clear_history.message'),
      onConfirm: () => this.#keep([]),
    })
  }

  async openHelp(): Promise<void> {
    if (this.helpUrl) await openOutside(this.helpUrl)
  }

  #keep(history: readonly string[]) {
    this.historyList = history
    background(storage.setItem(KEY, JSON.stringify(history)), 'keep the searches')
  }

  async #loadHistory() {
    const stored = await storedJson(KEY)
    if (Array.isArray(stored))
      runInAction(() => (this.historyList = stored.filter(word => typeof word === 'string').slice(0, KEPT)))
  }

  async #loadConfiguration() {
    try {
      const { searchPlaceholder, helpCreateJumpUrl } = await RemoteConfigCache.requestConfigs<{
        searchPlaceholder: string
        helpCreateJumpUrl: string
      }>(['searchPlaceholder', 'helpCreateJumpUrl'], { waitForNetwork: true })
      runInAction(() => {
        this.hint = searchPlaceholder ?? ''
        this.helpUrl = helpCreateJumpUrl ?? ''
      })
    } catch (error) {
      log.info('no configuration', { error })
    }
  }
}

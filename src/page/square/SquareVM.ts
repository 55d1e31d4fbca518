import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { openIfStillThere } from '../../components/openAfter'
import type { CardRole } from '../../components/roles/RoleCard'
import { MarketConfig } from '../../config/MarketConfig'
import { appEvents } from '../../core/AppEvents'
import { background } from '../../core/background'
import { createLog } from '../../core/log'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { withTimeout } from '../../core/withTimeout'
import { t } from '../../i18n/KeyedI18n'
import { storage } from '../../native/files/storage'
import { storedJson } from '../../native/files/storedJson'
import { appStack } from '../../navigation/appStack'
import { Router } from '../../navigation/Router'
import { IdentifyService } from '../../services/account/IdentifyService'
import { UserCenter } from '../../services/account/UserCenter'
import { keepLoaded } from '../../services/keepLoaded'
import { PAGE_SIZE, PagedList } from '../../services/lists/PagedList'
import { openOutside } from '../../services/openOutside'
import { fetchList } from '../../services/requests/fetchList'
import { syncRoleLists } from '../../services/roles/syncRoleLists'
import { RemoteConfigCache } from '../../services/saved/RemoteConfigCache'
import { toastError, toastLoadError } from '../../services/Toast'
import { reuseSignedUrls } from '../../services/values/signedUrls'
import { type SquareAd, withAds } from './ads'
import { audienceGender, EXAMPLES, publicRoles } from './publicRoles'

const log = createLog('SquareVM')

export interface SquareRole extends CardRole {
  id: number
  characterNo: string
}
type SquareCard = SquareRole | SquareAd
export const isRole = (card: SquareCard): card is SquareRole => 'id' in card && card.id > 0

export interface SquareCategory {
  id: number
  name: string
}
/** Id of the category that contains all roles. */
const EVERYBODY = 118

/** Time-out of the advertisements, for which the first page of roles waits. */
const MAX_WAIT = SECOND

export const SORTS = ['recommend', 'unlock', 'newest'] as const
type Sort = (typeof SORTS)[number]

/** Sorts by `configValue`, descending. Items without a number come first, equal ones in reverse. */
export const inOrder = (items: readonly { id: number; configKey: string; configValue?: string }[]) =>
  items
    .map(({ id, configKey: name, configValue }) => {
      const rank = Number.parseInt(configValue ?? '', 10)
      return { id, name, rank: Number.isNaN(rank) ? Number.POSITIVE_INFINITY : rank }
    })
    .sort((one, other) => (one.rank === other.rank ? 0 : one.rank - other.rank))
    .reverse()
    .map(({ id, name }): SquareCategory => ({ id, name }))

const openIdentity = () => Router.gotoPage('IdentitySelectPage', { fromPage: 'SquarePage' })

/** Loads categories, roles and advertisements. Each category keeps its list until the order changes. */
export class SquareVM {
  secondCategories: readonly SquareCategory[] = []
  /** The server has answered; it may have no category. */
  areCategoriesLoaded = false
  currentPageIndex = 0
  sortBy: Sort = 'recommend'
  /** Undefined until the server has answered; empty if the user hasn't chosen one. */
  audienceGender: string | undefined
  /** The categories or the user's gender couldn't be loaded. */
  isFailed = false
  /**
   * Whether the user has passed the real-name authentication; true where none is required. Undefined until the server
   * has answered.
   */
  identified?: boolean = !MarketConfig.requiresRealNameAuth || IdentifyService.identify.isCertified
  searchPlaceholder = EXAMPLES
  #isInSight = () => false
  #ads: readonly SquareAd[] = []
  lists = new Map<string, PagedList<SquareCard>>()

  constructor() {
    makeAutoObservable(this, { secondCategories: observableRef, lists: observableRef }, { autoBind: true })
  }

  start() {
    const life = new Scope()
    life.own(
      appEvents.on('REALNAME_CERTIFIED', () => {
        runInAction(() => (this.identified = true))
        background(this.load(), 'load the square')
      }),
    )
    life.own(
      appEvents.on('SEXUAL_ORIENTATION_SELECTED', ({ audienceGender }) => {
        if (audienceGender === this.audienceGender) return
        this.#forget()
        runInAction(() => (this.audienceGender = String(audienceGender)))
        background(this.load(), 'load the square')
      }),
    )
    life.own(syncRoleLists(() => this.lists.values()))
    life.own(this.#forget)
    const isMissing = () => !this.#isKnown || this.identified === undefined
    life.own(keepLoaded(() => isMissing() && this.#fill(), { isMissing }))
    return life.end
  }

  get curSecondCategory(): SquareCategory | undefined {
    return this.secondCategories[this.currentPageIndex]
  }

  /** Returns the category's list for the current order; undefined before it was opened. */
  listOf({ id }: SquareCategory) {
    return this.lists.get(`${id}_${this.sortBy}`)
  }

  /** Loads the square. The roles stored at the last visit are shown until the server answers. */
  async load(onError = toastLoadError): Promise<void> {
    this.isFailed = false
    background(this.#loadConfiguration(), 'load the advertisements')
    background(this.#loadRealName(onError), 'ask for the real name')
    await Promise.all([this.#loadGender(onError), this.#loadCategories(onError)])
    if (!this.#isKnown)
      return runInAction(() => {
        this.isFailed = true
      })
    const { audienceGender: gender, curSecondCategory: category } = this
    if (!category || !this.#hasGender) return
    const list = this.#open(category)
    const key = `SQUARE_CACHE_KEY_${this.sortBy}_${UserCenter.getLanguageKey()}` as const
    const viewer = `${UserCenter.userId()} ${gender} ${category.id}`
    const [kept, keptFor] = await Promise.all([storedJson(key), storedJson(`${key}_FOR`)])
    // Stored roles are used for the same user, gender and category alone: others get other roles.
    if (keptFor === viewer && Array.isArray(kept) && !list.rows.length) list.change(() => kept)
    if (await list.load())
      background(
        storage.multiSet([
          [key, JSON.stringify(list.rows.filter(isRole).slice(0, 20))],
          [`${key}_FOR`, JSON.stringify(viewer)],
        ]),
        'keep the square',
      )
  }

  appeared() {
    const { front } = appStack
    // The next screen is in front as soon as it slides in, half a second before `disappeared`.
    this.#isInSight = () => appStack.front === front
    // While the square loads for the first time, `#fill` looks at its answers.
    if (this.#isKnown || this.isFailed) background(this.identify(), 'ask who the user is')
  }

  /** Opens the identity page for a user without a gender, on which the list of roles depends. */
  identify(): Promise<void> {
    const isAsked = async () => {
      await this.#loadRealName()
      const gender = await this.#loadGender()
      if (gender !== undefined && !this.#hasGender) return true
      if (this.isFailed || !this.curSecondCategory) await this.load()
    }
    return openIfStillThere(isAsked, openIdentity)
  }

  disappeared() {
    this.#isInSight = () => false
  }

  /** It is known which roles to show, if any: they depend on the user's gender and on a category. */
  get #isKnown() {
    return this.audienceGender !== undefined && this.areCategoriesLoaded
  }

  get #hasGender() {
    return Boolean(this.audienceGender) && this.audienceGender !== 'teenager'
  }

  retry() {
    return this.#fill(toastError)
  }

  /** Loads what is missing. */
  async #fill(onError = toastLoadError): Promise<void> {
    if (!this.#isKnown) {
      await this.load(onError)
      if (this.#isKnown && !this.#hasGender && this.#isInSight()) openIdentity()
    } else if (this.#isInSight()) await this.identify()
  }

  /** Selects a category, by a tap or a swipe. */
  show(index: number) {
    const category = this.secondCategories[index]
    if (!category) return
    this.currentPageIndex = index
    const list = this.#open(category)
    if (!list.rows.length && !list.loading) background(list.load(), 'load a topic')
  }

  applySortBy(sort: Sort) {
    if (sort === this.sortBy) return
    this.#forget()
    this.sortBy = sort
    this.show(this.currentPageIndex)
  }

  async onAdPress({ jumpUrl }: SquareAd): Promise<void> {
    if (/^https?:\/\//.test(jumpUrl ?? '')) await openOutside(jumpUrl!)
    else if (jumpUrl) Router.runURIAction(jumpUrl)
  }

  #forget = () => {
    for (const list of this.lists.values()) list.end()
    runInAction(() => (this.lists = new Map()))
  }

  #open(category: SquareCategory): PagedList<SquareCard> {
    const key = `${category.id}_${this.sortBy}`
    const known = this.lists.get(key)
    if (known) return known
    const { sortBy } = this
    const list: PagedList<SquareCard> = new PagedList({
      fetchPage: async page => {
        // The first page also reloads the advertisements: pulling down refreshes them.
        const ads = page === 1 && this.#loadAds()
        const wanted = {
          sortBy,
          audienceGender: this.audienceGender,
          ...(Number(category.id) !== EVERYBODY && { categoryList: [category.name] }),
        }
        // Most roles were just seen in another category. The user's own may have been redrawn at the same address.
        const isLasting = (card: SquareCard) => isRole(card) && !card.selfCreate
        const known = [...this.lists.values()].map(({ rows }) => rows.filter(isLasting))
        const roles = reuseSignedUrls(await publicRoles(page, wanted), known)
        if (!ads) return roles
        await ads
        return withAds(roles, this.#ads, category.name)
      },
      keyOf: card => (isRole(card) ? card.id : `ad ${card.index}`),
      mayHaveMore: cards => cards.filter(isRole).length >= PAGE_SIZE,
    })
    runInAction(() => (this.lists = new Map(this.lists).set(key, list)))
    return list
  }

  async #loadRealName(onError = toastLoadError) {
    const status = this.identified ? undefined : await IdentifyService.queryResult(onError)
    if (status) runInAction(() => (this.identified = status.isCertified === true))
  }

  /** Undefined after a failure. A gender that is known isn't asked for: whoever changes it here is heard. */
  async #loadGender(onError = toastLoadError): Promise<string | undefined> {
    if (this.#hasGender) return this.audienceGender
    const gender = await audienceGender(onError)
    if (gender !== undefined) runInAction(() => (this.audienceGender = gender))
    return gender
  }

  async #loadCategories(onError: typeof toastLoadError) {
    try {
      const categories = await fetchList<Parameters<typeof inOrder>[0][number]>(
        '/api/user/config/queryConfigItemList',
        { configTemplateId: 12, status: 1 },
      )
      const current = this.curSecondCategory?.id
      runInAction(() => {
        this.secondCategories = inOrder(categories)
        this.areCategoriesLoaded = true
        const index = this.secondCategories.findIndex(({ id }) => id === current)
        this.currentPageIndex = Math.max(0, index)
      })
    } catch (error) {
      onError(error)
    }
  }

  #loadAds = () => withTimeout(this.#loadConfiguration(), MAX_WAIT, () => new Error('late')).catch(() => {})

  async #loadConfiguration() {
    try {
      const { squareAdConfig, searchPlaceholder } = await RemoteConfigCache.requestConfigs<{
        squareAdConfig: SquareAd[]
        searchPlaceholder: string
      }>(['squareAdConfig', 'searchPlaceholder'], { waitForNetwork: true })
      runInAction(() => {
        this.#ads = Array.isArray(squareAdConfig) ? squareAdConfig : []
        this.searchPlaceholder = searchPlaceholder || t('square.search.placeholder_example')
      })
    } catch (error) {
      log.info('no configuration', { error })
    }
  }
}

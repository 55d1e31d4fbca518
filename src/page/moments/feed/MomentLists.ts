import { makeAutoObservable, reaction, runInAction } from 'mobx'
import { invalidateCachedPreviewVideoFile } from '../../../components/segments/PreviewVideoCache'
import { background } from '../../../core/background'
import { sameId } from '../../../core/ids'
import { LatestTask, type Wait } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { MINUTE, SECOND } from '../../../core/time'
import { storage } from '../../../native/files/storage'
import { UserCenter } from '../../../services/account/UserCenter'
import { reloadOnReturn } from '../../../services/keepLoaded'
import { PagedList } from '../../../services/lists/PagedList'
import { MAX_REPLICATION_LAG, mayBeStale } from '../../../services/RecentWrite'
import { ApiClient } from '../../../services/requests/ApiClient'
import { isPilot } from '../../../services/schedule/ScheduleConfig'
import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'
import { hasExpired, reuseSignedUrls } from '../../../services/values/signedUrls'
import { VisibilityPoller } from '../VisibilityPoller'
import { inAlbum, isInProgress, type Moment, mediaOf, mergeAvailableMoments, onTimeline } from './Moment'
import { today } from './momentTime'

const log = createLog('MomentLists')

const PAGE = 10
const POLL_INTERVAL = 20 * SECOND
/**
 * Milliseconds between renewals of expired addresses. Those of deleted moments stay expired, and would cause one at
 * every poll.
 */
const RENEWALS_APART = 10 * MINUTE
/** The server's `summaryType` of diaries. */
const DIARY = 9

interface DiaryEntry {
  id: string | number
  endTime?: string
  summaryOutput?: string
}

/** Returns a moment as it is now; undefined removes it. */
type Edit = (moment: Moment) => Moment | undefined
const edited = (rows: readonly Moment[], edit: Edit) => rows.flatMap(moment => edit(moment) ?? [])

interface MomentListsOptions {
  roleId: string
  deviceSn(): Promise<string>
}

/** A role's moments, as a time line and as an album, and its diary. */
export class MomentLists {
  readonly #options: MomentListsOptions
  readonly #polling = new LatestTask()
  readonly #poll = new VisibilityPoller(POLL_INTERVAL, () => this.#refresh())
  /** What was changed here, and when. */
  #changes: readonly { at: number; edit: Edit }[] = []
  #renewedAt = 0
  /** Another phone may have changed or deleted moments. */
  #isOutdated = false
  tab: 'moment' | 'diary' = 'moment'
  layout: 'list' | 'grid' = 'list'
  /** The day from which relative times are counted. Updated by polling, because the app may stay open overnight. */
  today = today()
  readonly timeline = this.#pages(false)
  readonly album = this.#pages(true)
  readonly diary = new PagedList<DiaryEntry>({
    size: PAGE,
    keyOf: ({ id }) => id,
    fetchPage: async pageNum => {
      const { data } = await ApiClient.query<{ resultList?: DiaryEntry[] }>('/api/scc/infra/summary/page', {
        userId: UserCenter.userId(),
        roleNo: this.#options.roleId,
        summaryType: DIARY,
        pageNum,
        pageSize: PAGE,
      })
      return data?.resultList ?? []
    },
  })

  constructor(options: MomentListsOptions) {
    this.#options = options
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** The time line or the album, whichever is shown. */
  get moments() {
    return this.layout === 'list' ? this.timeline : this.album
  }

  /** Ids, as text, of the shown moments for which the server is generating pictures or a film. */
  get inProgress(): string[] {
    return this.moments.rows.filter(isInProgress).map(({ id }) => String(id))
  }

  start() {
    const scope = new Scope()
    // Set before the poll resumes, which loads the moments again.
    scope.own(
      reloadOnReturn(() => {
        this.#isOutdated = true
      }),
    )
    scope.own(reaction(() => this.timeline.rows[0]?.id, this.#remember))
    scope.own(this.#poll.end)
    scope.own(this.#polling.cancel)
    for (const list of [this.timeline, this.album, this.diary]) scope.own(list.end)
    this.load()
    return scope.end
  }

  setVisible = (isVisible: boolean) => this.#poll.setVisible(isVisible)

  load() {
    background(this.moments.load(), 'load moments')
  }

  showTab(tab: 'moment' | 'diary') {
    if (tab === this.tab) return
    this.tab = tab
    background((tab === 'diary' ? this.diary : this.moments).load(), `load ${tab}`)
  }

  switchLayout() {
    this.layout = this.layout === 'list' ? 'grid' : 'list'
    this.load()
  }

  /** Replaces moments in both lists, and removes those for which `edit` returns undefined. */
  change(edit: Edit) {
    // An answer in flight may predate the change.
    this.#polling.cancel()
    this.#changes = [...this.#changes, { at: Date.now(), edit }]
    for (const list of [this.timeline, this.album]) list.change(rows => edited(rows, edit))
  }

  find = (id: unknown): Moment | undefined => this.moments.rows.find(moment => sameId(moment.id, id))

  /** Reloads the shown list down to these moments. Rejects if another change superseded the reload. */
  async reread(libraryIds: readonly string[]): Promise<void> {
    const askedAt = Date.now()
    const list = this.moments
    const isWanted = ({ libraryId }: Moment) => libraryIds.includes(String(libraryId))
    const isRead = await this.#polling.run(
      (_signal, wait) =>
        this.#readDown(list, wait, rows => rows.filter(isWanted).length < list.rows.filter(isWanted).length),
      rows => {
        // A redone film may have kept its address, which makes the cached copy stale.
        for (const { videoUrl = '' } of list.rows.filter(isWanted).flatMap(mediaOf))
          background(invalidateCachedPreviewVideoFile(videoUrl), 'delete an old film')
        this.#merge(list, rows, moment => !isWanted(moment))
        // A server that is behind returns them as they were: the next poll loads them once more.
        this.#isOutdated ||= mayBeStale(askedAt)
      },
    )
    if (!isRead) throw new Error('the moments changed meanwhile')
  }

  /** Asks the server whether a moment of the shown list was deleted. */
  async isGone(moment: Moment): Promise<boolean> {
    const { moments: list } = this
    const isIt = (other: Moment) => onTimeline(other) === onTimeline(moment)
    // Reads down to the moment or, if it is missing, to the first one below its place.
    const below = list.rows.slice(list.rows.findIndex(isIt) + 1).map(({ id }) => id)
    const isMissing = (rows: readonly Moment[]) => !rows.some(row => isIt(row) || below.includes(row.id))
    return !(await this.#readDown(list, async page => page, isMissing)).some(isIt)
  }

  /** Loads page after page while `isMissing` returns true. */
  async #readDown(list: PagedList<Moment>, wait: Wait, isMissing: (rows: readonly Moment[]) => boolean) {
    const rows: Moment[] = []
    while (isMissing(rows)) {
      const page = await wait(this.#ask(list === this.album, rows.at(-1)?.id))
      // After the last page the server may repeat it.
      const news = page.filter(({ id }) => !rows.some(row => row.id === id))
      if (!news.length) break
      rows.push(...news)
    }
    return rows
  }

  /**
   * Merges a page into a list.
   * @param isStill whether a moment's media are unchanged: their held addresses are kept if only the signature differs
   */
  #merge(list: PagedList<Moment>, page: Moment[], isStill: (moment: Moment) => boolean = () => true) {
    const keyOf = this.#keyOf(list)
    list.change(held => mergeAvailableMoments(held, reuseSignedUrls(page, held.filter(isStill)), keyOf))
  }

  #keyOf = (list: PagedList<Moment>) => (list === this.album ? inAlbum : onTimeline)

  /** Removes moments that are missing between those of a page. */
  #dropDeleted(list: PagedList<Moment>, page: readonly Moment[]) {
    const keyOf = this.#keyOf(list)
    const known = new Set(page.map(keyOf))
    const end = list.rows.findLastIndex(moment => known.has(keyOf(moment)))
    list.change(held => held.filter((moment, place) => place > end || known.has(keyOf(moment))))
  }

  #pages(isAlbum: boolean) {
    return new PagedList<Moment>({
      keyOf: ({ id }) => id,
      // Album pages may be short: only one without new moments is the last.
      mayHaveMore: (_page, newRows) => newRows.length > 0,
      isShown: moment => !isAlbum || mediaOf(moment).length > 0,
      fetchPage: (_page, before) => this.#ask(isAlbum, before.at(-1)?.id),
    })
  }

  /** The home screen counts moments after this one as new. */
  readonly #remember = (newest?: number) => {
    const key = `moment_last_id_${UserCenter.userId()}_${this.#options.roleId}` as const
    if (newest) background(storage.setItem(key, String(newest)), 'remember the newest moment')
  }

  async #ask(isAlbum: boolean, lastId: number | null = null): Promise<Moment[]> {
    const { roleId } = this.#options
    const deviceSn = await this.#options.deviceSn()
    const sizeType = ImageUrlUtil.getCompressParams(300)
    const askedAt = Date.now()
    const url = `/api/userRoleSchedule/${isAlbum ? 'timelineAlbum' : 'timelineV2'}`
    const { data } = await ApiClient.query<Moment[] | { momentList?: Moment[] }>(url, {
      lastId,
      pageSize: PAGE,
      roleId,
      deviceSn,
      sizeType,
    })
    const moments = Array.isArray(data) ? data : data?.momentList
    // A server that is behind doesn't know yet what was changed here.
    return this.#changes
      .filter(({ at }) => at > askedAt - MAX_REPLICATION_LAG)
      .reduce((rows, { edit }) => edited(rows, edit), Array.isArray(moments) ? moments : [])
  }

  /**
   * Loads all shown moments again if they are outdated, or else new ones if the role posts by itself, and those for which
   * the server is generating something.
   */
  async #refresh() {
    runInAction(() => (this.today = today()))
    const list = this.moments
    if (this.tab !== 'moment' || list.loading) return
    // Below, outdated moments are loaded down to the last one that is shown.
    if (this.#isOutdated && !list.rows.length) {
      if (list.page) {
        this.#isOutdated = !(await list.loadQuietly())
        return
      }
      // A list that has never loaded shows its failure, so it is tried once for each return.
      this.#isOutdated = false
      await list.load()
      return
    }
    const { roleId } = this.#options
    const hasOldAddresses = hasExpired(list.rows) && Date.now() - this.#renewedAt > RENEWALS_APART
    const isOld = this.#isOutdated || hasOldAddresses
    const asked = this.#polling.run(
      async (_signal, wait) => {
        const { rows: held } = list
        const keyOf = this.#keyOf(list)
        const wanted = isOld ? held : held.filter(isInProgress)
        if (!isOld && !wanted.length && !(await wait(isPilot(roleId)))) return []
        return this.#readDown(list, wait, rows => {
          const known = new Set(rows.map(keyOf))
          const isRead = (moment: Moment) => known.has(keyOf(moment))
          // Moments between the newest and the held ones would stay missing.
          if (!held.some(isRead)) return held.length > 0 || !rows.length
          return rows.length < held.length && !wanted.every(isRead)
        })
      },
      page => {
        if (isOld) {
          this.#renewedAt = Date.now()
          this.#isOutdated = false
          this.#dropDeleted(list, page)
        }
        this.#merge(list, page)
      },
      () => this.#poll.isSeen && list === this.moments && !list.loading,
    )
    await asked.catch(error => log.info('no new moments', { error }))
  }
}

import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { appEvents } from '../../core/AppEvents'
import { LatestTask } from '../../core/LatestTask'
import { toastError, toastLoadError, toastUnlessLoaded } from '../Toast'

/** Default page size for requests and `PagedListOptions.size`. */
export const PAGE_SIZE = 20

interface PagedListOptions<Row> {
  /** Loads one page, counted from 1. `before` are the rows of the pages before it. Throws on failure. */
  fetchPage(page: number, before: readonly Row[]): Promise<Row[]>
  /**
   * Identifies a row. New rows on the server can shift pages, so that a row arrives twice; only its first place counts.
   */
  keyOf(row: Row): string | number
  /** Rows of a full page; a shorter page is the last. `Infinity` if all rows arrive at once. */
  size?: number
  /**
   * Replaces the check by `size`: returns whether there may be further pages. `newRows` are rows that weren't in the
   * list yet.
   */
  mayHaveMore?(rows: readonly Row[], newRows: readonly Row[]): boolean
  /** For lists that display only some of their rows. */
  isShown?(row: Row): boolean
}

/** The members that a view needs. */
export type ListInPages<Row> = Pick<
  PagedList<Row>,
  'rows' | 'keyOf' | 'loading' | 'hasMore' | 'pause' | 'canLoadMore' | 'refresh' | 'loadMore'
>

/** After this many consecutive pages without new visible rows, the list loads further ones only on request. */
const MAX_EMPTY_PAGES = 5

/**
 * A paginated list. Runs one request at a time: a refresh cancels the next page in flight. After a failure a toast is
 * shown, and the rows stay.
 */
export class PagedList<Row> {
  readonly #options: PagedListOptions<Row>
  readonly #request = new LatestTask()
  /** The filter has changed, and `rows` still belong to the old one. */
  #isReplaced = false
  /** Consecutive pages without new visible rows. */
  #emptyPages = 0
  /** Reloading the first page failed, so the rows may be outdated. */
  #isStale = false
  rows: readonly Row[] = []
  /** Number of the last loaded page; 0 before the first, and after `end`. */
  page = 0
  /** The request in flight: `refresh` was pulled by the user, `first` started by itself. */
  loading?: 'first' | 'refresh' | 'more'
  hasMore = true
  /** Why the next page isn't loaded automatically: the last request failed, or several pages had nothing new. */
  pause?: 'failed' | 'emptyPages'

  constructor(options: PagedListOptions<Row>) {
    this.#options = options
    makeAutoObservable(this, { rows: observableRef }, { autoBind: true })
  }

  /** Returns a row's key for a view. */
  keyOf(row: Row): string {
    return String(this.#options.keyOf(row))
  }

  /** True if the next page should be loaded when the user scrolls near the end. */
  get canLoadMore() {
    return this.page > 0 && this.hasMore && !this.#request.isRunning && !this.pause
  }

  /** Loads or reloads the first page. Old rows stay until it arrives. */
  load(): Promise<boolean> {
    return this.#ask('first', 1)
  }

  /** Like `load`, but shows the pull-to-refresh spinner. */
  refresh(): Promise<boolean> {
    appEvents.emit('REFRESHED')
    return this.#ask('refresh', 1, 1, toastError)
  }

  /** Like `load`, but without a spinner, and rejects instead of showing a toast. */
  loadQuietly(): Promise<boolean> {
    return this.#ask(undefined, 1, 1, error => {
      throw error
    })
  }

  /**
   * Reloads all loaded pages and shows each as it arrives. The old rows below stay, so that the scroll position is
   * kept.
   */
  reloadAll(): Promise<boolean> {
    return this.#ask('first', 1, Math.max(1, this.page))
  }

  /**
   * Like `reloadAll`, for a reload that nobody has asked for. If the list is there, it shows neither a spinner nor a
   * failure, and all pages change at once, so that nothing moves between two answers.
   */
  revalidate(): Promise<boolean> {
    const isThere = this.page > 0 && this.pause !== 'failed'
    const last = Math.max(1, this.page)
    return this.#ask(isThere ? undefined : 'first', 1, last, toastUnlessLoaded(isThere))
  }

  /** Loads the first page for a screen that opens; its rows repeat what fails. Returns the function that ends this. */
  start() {
    void this.load()
    return this.end
  }

  /** Loads the first page of another filter. The old rows stay until it arrives; if it fails, the list is emptied. */
  replace(): Promise<boolean> {
    this.#isReplaced = true
    this.page = 0
    this.hasMore = true
    return this.load()
  }

  /**
   * Loads the next page, also after a pause. If the first page failed to reload, loads all pages again. A press passes
   * `toastError`.
   */
  async loadMore(onError = toastLoadError): Promise<boolean> {
    if (this.loading || !(this.hasMore || this.pause)) return false
    if (this.pause) this.#emptyPages = 0
    const { page } = this
    return this.#isStale
      ? this.#ask('more', 1, Math.max(1, page), onError)
      : this.#ask('more', page + 1, page + 1, onError)
  }

  /** Applies a local change, such as a deleted or renamed row. */
  change(edit: (rows: readonly Row[]) => readonly Row[]) {
    this.rows = edit(this.rows)
  }

  /** Cancels requests when the screen closes. The list can be loaded again later. */
  end() {
    this.#request.cancel()
    this.loading = undefined
    this.page = 0
  }

  #take(rows: readonly Row[], page: number) {
    const {
      keyOf,
      size = PAGE_SIZE,
      mayHaveMore = () => rows.length >= size,
      isShown = () => true,
    } = this.#options
    const before = page === 1 ? [] : this.rows
    const known = new Set(before.map(keyOf))
    const newRows = rows.filter(row => !known.has(keyOf(row)))
    this.#emptyPages = page === 1 || newRows.some(isShown) ? 0 : this.#emptyPages + 1
    this.#isReplaced = false
    this.#isStale = false
    this.rows = [...before, ...newRows]
    this.page = page
    this.hasMore = mayHaveMore(rows, newRows)
    this.loading = undefined
    this.pause = this.hasMore && this.#emptyPages >= MAX_EMPTY_PAGES ? 'emptyPages' : undefined
  }

  /** Shows the pages that were reloaded so far. The other rows stay below them: the next page may fail. */
  #renew(fresh: readonly Row[]) {
    const { keyOf } = this.#options
    const rows = new Map(fresh.map(row => [keyOf(row), row]))
    this.rows = [...rows.values(), ...this.rows.filter(row => !rows.has(keyOf(row)))]
  }

  async #ask(
    /** Undefined for a reload that isn't shown. */
    loading: PagedList<Row>['loading'],
    first: number,
    last = first,
    onError = toastLoadError,
  ): Promise<boolean> {
    if (loading) {
      this.loading = loading
      this.pause = undefined
    }
    try {
      return await this.#request.run(
        async (_signal, wait) => {
          const before = first === 1 ? [] : this.rows
          const pages: Row[][] = []
          for (let page = first; page <= last; page++) {
            pages.push(await wait(this.#options.fetchPage(page, [...before, ...pages.flat()])))
            if (loading && page < last) runInAction(() => this.#renew(pages.flat()))
          }
          return pages
        },
        pages => {
          for (const [index, rows] of pages.entries()) this.#take(rows, first + index)
        },
      )
    } catch (error) {
      runInAction(() => {
        // A reload that isn't shown may have replaced a request that is.
        if (this.loading) this.pause = 'failed'
        this.loading = undefined
        this.#isStale = first === 1
        if (this.#isReplaced) this.rows = []
      })
      onError(error)
      return false
    }
  }
}

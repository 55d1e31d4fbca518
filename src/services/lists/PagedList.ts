import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { Latest } from '../../core/Latest'
import { toastError } from '../Toast'

/** So many rows are a full page, unless a list says otherwise: ask the servers for as many. */
export const PAGE_SIZE = 20

interface PagedListOptions<Row> {
  /** One page, counted from 1, and the rows before it. It throws when the server refuses. */
  ask(page: number, before: readonly Row[]): Promise<Row[]>
  /** Tells a row that comes twice, because others moved the pages meanwhile; its first place counts. */
  keyOf(row: Row): string | number
  /** Rows of a full page: a shorter one is the last. `Infinity` where all rows come at once. */
  size?: number
  /** For lists whose last page can't be told by its length. `news` are the rows that weren't there before. */
  isFull?(rows: readonly Row[], news: readonly Row[]): boolean
  /** For lists that show some of their rows only. */
  isShown?(row: Row): boolean
}

/** What a view needs to know of a list in pages. */
export type ListInPages<Row> = Pick<
  PagedList<Row>,
  'rows' | 'loading' | 'hasMore' | 'pause' | 'canGoOn' | 'refresh' | 'more'
>

/** So many pages in a row may show nothing new, before the list waits for a hand. */
const PATIENCE = 5

/**
 * A list that comes in pages (pagination). One request runs at a time: who refreshes drops the next page that is on its
 * way. A failure is told once, and what was there stays.
 */
export class PagedList<Row> {
  readonly #options: PagedListOptions<Row>
  readonly #request = new Latest()
  /** The rows are those of another filter, until its first page is known. */
  #isReplaced = false
  /** Pages in a row that showed nothing new. */
  #barren = 0
  /** The first page was asked for again, and failed: the rows may be out of date. */
  #isStale = false
  rows: readonly Row[] = []
  /** The last page that is here; 0 before the first one has come, and after the list has ended. */
  page = 0
  /** What is on its way. `refresh` has been pulled by a hand, `first` comes by itself. */
  loading?: 'first' | 'refresh' | 'more'
  hasMore = true
  /** Nothing more is asked for by itself: the last question failed, or page after page showed nothing new. */
  pause?: 'failed' | 'barren'

  constructor(options: PagedListOptions<Row>) {
    this.#options = options
    makeAutoObservable(this, { rows: observableRef }, { autoBind: true })
  }

  /** The next page may be asked for, as soon as the end of the rows is near. */
  get canGoOn() {
    return this.page > 0 && this.hasMore && !this.loading && !this.pause
  }

  /** The first page, also again. Rows stay until it comes. */
  load(): Promise<boolean> {
    return this.#ask('first', 1)
  }

  /** The same, pulled by a hand: people see that it is on its way. */
  refresh(): Promise<boolean> {
    return this.#ask('refresh', 1)
  }

  /** The same, without a word when it fails: it throws. */
  loadQuietly(): Promise<boolean> {
    return this.#request.run(
      () => this.#options.ask(1, []),
      rows => this.#take(rows, 1),
    )
  }

  /** All pages that are here, again, each shown as it comes. Below it the old rows stay: people keep their place. */
  reloadAll(): Promise<boolean> {
    return this.#ask('first', 1, Math.max(1, this.page))
  }

  /** Another filter: its first page takes the place of the old rows, however late it comes, and so does its failure. */
  replace(): Promise<boolean> {
    this.#isReplaced = true
    this.page = 0
    return this.load()
  }

  /** The next page, also after a pause. After a first page that failed, everything that is here comes again. */
  async more(): Promise<boolean> {
    if (this.loading || !(this.hasMore || this.pause)) return false
    if (this.pause) this.#barren = 0
    return this.#isStale ? this.#ask('more', 1, Math.max(1, this.page)) : this.#ask('more', this.page + 1)
  }

  /** Rows that changed on this phone: one was deleted, or renamed. */
  change(edit: (rows: readonly Row[]) => readonly Row[]) {
    this.rows = edit(this.rows)
  }

  /** The screen has gone: nothing more is asked for, unless it comes back and loads the list again. */
  end() {
    this.#request.cancel()
    this.loading = undefined
    this.page = 0
  }

  #take(rows: readonly Row[], page: number) {
    const {
      keyOf,
      size = PAGE_SIZE,
      isFull = () => rows.length >= size,
      isShown = () => true,
    } = this.#options
    const before = page === 1 ? [] : this.rows
    const known = new Set(before.map(keyOf))
    const news = rows.filter(row => !known.has(keyOf(row)))
    this.#barren = page === 1 || news.some(isShown) ? 0 : this.#barren + 1
    this.#isReplaced = false
    this.#isStale = false
    this.rows = [...before, ...news]
    this.page = page
    this.hasMore = isFull(rows, news)
    this.loading = undefined
    this.pause = this.hasMore && this.#barren >= PATIENCE ? 'barren' : undefined
  }

  /** Pages from the first on have come anew. */
  #renew(fresh: readonly Row[]) {
    const { keyOf } = this.#options
    const rows = new Map(fresh.map(row => [keyOf(row), row]))
    const old = this.rows.slice(fresh.length).filter(row => !rows.has(keyOf(row)))
    this.rows = [...rows.values(), ...old]
  }

  async #ask(loading: 'first' | 'refresh' | 'more', first: number, last = first): Promise<boolean> {
    const { rows: shown } = this
    this.loading = loading
    this.pause = undefined
    try {
      return await this.#request.run(
        async (_signal, wait) => {
          const before = first === 1 ? [] : this.rows
          const pages: Row[][] = []
          for (let page = first; page <= last; page++) {
            pages.push(await wait(this.#options.ask(page, [...before, ...pages.flat()])))
            if (page < last) runInAction(() => this.#renew(pages.flat()))
          }
          return pages
        },
        pages => {
          for (const [index, rows] of pages.entries()) this.#take(rows, first + index)
        },
      )
    } catch (error) {
      toastError(error)
      runInAction(() => {
        this.loading = undefined
        this.pause = 'failed'
        this.#isStale = first === 1
        if (this.#isReplaced) this.rows = []
        else if (last > first) this.rows = shown
      })
      return false
    }
  }
}

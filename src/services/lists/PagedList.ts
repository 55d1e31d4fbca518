import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { Latest } from '../../core/Latest'
import { toastError } from '../Toast'

interface PagedListOptions<Row> {
  /** One page, counted from 1. It throws when the server refuses. */
  ask(page: number, signal: AbortSignal): Promise<Row[]>
  /** Tells a row that comes twice, because others moved the pages meanwhile; its first place counts. */
  keyOf(row: Row): string | number
  /** Rows of a full page: a shorter one is the last. */
  size?: number
  /** For pages with rows of our own among the server's. */
  isFull?(rows: readonly Row[]): boolean
}

/**
 * A list that comes in pages (pagination). One request runs at a time: who refreshes drops the next page that is on its
 * way. A failure is told once, and what was there stays.
 */
export class PagedList<Row> {
  readonly #options: PagedListOptions<Row>
  readonly #request = new Latest()
  #page = 1
  rows: readonly Row[] = []
  /** What is on its way. `refresh` has been pulled by a hand, `first` comes by itself. */
  loading?: 'first' | 'refresh' | 'more'
  hasMore = true
  /** The first page couldn't be had, and nothing else is there. */
  isFailed = false

  constructor(options: PagedListOptions<Row>) {
    this.#options = options
    makeAutoObservable(this, { rows: observableRef }, { autoBind: true })
  }

  /** Known to be without rows, as opposed to not known yet. */
  get isEmpty() {
    return !this.rows.length && !this.loading && !this.isFailed
  }

  /** The first page, again if it was there. Rows stay until it comes. */
  load(): Promise<boolean> {
    return this.#ask('first', 1)
  }

  refresh(): Promise<boolean> {
    return this.#ask('refresh', 1)
  }

  /** The first page once more, without a word when it fails: it throws. */
  renew(): Promise<boolean> {
    return this.#request.run(
      signal => this.#options.ask(1, signal),
      rows => this.#take(rows, 1),
    )
  }

  /** The next page, as soon as the end comes into view. */
  async more(): Promise<boolean> {
    if (this.loading || !this.hasMore || !this.rows.length) return false
    return this.#ask('more', this.#page + 1)
  }

  /** Rows that changed on this phone: one was deleted, or renamed. */
  change(edit: (rows: readonly Row[]) => readonly Row[]) {
    this.rows = edit(this.rows)
  }

  /** Another filter: its first page takes the place of the old rows, however late it comes, and so does its failure. */
  restart(): Promise<boolean> {
    this.#page = 0
    return this.load()
  }

  /** The screen has gone. */
  end() {
    this.#request.cancel()
    this.loading = undefined
  }

  #take(rows: readonly Row[], page: number) {
    const { keyOf, size = 20, isFull = rows => rows.length >= size } = this.#options
    const before = page === 1 ? [] : this.rows
    const known = new Set(before.map(keyOf))
    this.rows = [...before, ...rows.filter(row => !known.has(keyOf(row)))]
    this.#page = page
    this.hasMore = isFull(rows)
    this.loading = undefined
    this.isFailed = false
  }

  async #ask(loading: 'first' | 'refresh' | 'more', page: number): Promise<boolean> {
    this.loading = loading
    this.isFailed = false
    try {
      return await this.#request.run(
        signal => this.#options.ask(page, signal),
        rows => this.#take(rows, page),
      )
    } catch (error) {
      toastError(error)
      runInAction(() => {
        this.loading = undefined
        // Those of another filter.
        if (this.#page === 0) this.rows = []
        this.isFailed = !this.rows.length
      })
      return false
    }
  }
}

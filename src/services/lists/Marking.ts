import { makeAutoObservable, observableRef } from 'mobx'

/** Rows that people mark one by one, to do something with all of them at once. */
export class Marking<Row> {
  readonly #keyOf: (row: Row) => string | number
  /** A tap marks a row instead of opening it. */
  isOn = false
  rows: readonly Row[] = []

  constructor(keyOf: (row: Row) => string | number) {
    this.#keyOf = keyOf
    makeAutoObservable(this, { rows: observableRef }, { autoBind: true })
  }

  toggle() {
    this.isOn = !this.isOn
    this.clear()
  }

  /** For the back key: whether there was anything to end. */
  leave(): boolean {
    if (!this.isOn) return false
    this.toggle()
    return true
  }

  clear() {
    this.rows = []
  }

  has = (row: Row): boolean => this.rows.some(other => this.#keyOf(other) === this.#keyOf(row))

  /** Once more takes the mark away. */
  mark(row: Row) {
    this.rows = this.has(row)
      ? this.rows.filter(other => this.#keyOf(other) !== this.#keyOf(row))
      : [...this.rows, row]
  }
}

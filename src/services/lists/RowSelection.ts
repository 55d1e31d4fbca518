import { makeAutoObservable, observableRef } from 'mobx'

/** Rows selected in a list, for an action on all of them. */
export class RowSelection<Row> {
  readonly #keyOf: (row: Row) => string | number
  /** While true, a tap selects a row instead of opening it. */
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

  /** Ends the selection; for the back key. Returns false if there was none. */
  leave(): boolean {
    if (!this.isOn) return false
    this.toggle()
    return true
  }

  clear() {
    this.rows = []
  }

  has = (row: Row): boolean => this.rows.some(other => this.#keyOf(other) === this.#keyOf(row))

  /** Selects a row, or deselects it. */
  toggleRow(row: Row) {
    this.rows = this.has(row)
      ? this.rows.filter(other => this.#keyOf(other) !== this.#keyOf(row))
      : [...this.rows, row]
  }
}

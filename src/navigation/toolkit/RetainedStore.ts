/** Runs from `start` until the function that it returns is called. */
interface Runnable {
  start?(): () => void
}

/** The store of a screen that goes on while the system draws the screen anew. It ends when the screen has closed. */
export class RetainedStore {
  #page?: unknown
  #store?: Runnable
  #end?: () => void

  /** Returns the store of the page's last instance, if there was one. A changed source makes `page` another class. */
  getOrCreate<Store extends Runnable>(page: unknown, make: () => Store): Store {
    if (page !== this.#page) this.drop()
    this.#page = page
    this.#store ??= make()
    return this.#store as Store
  }

  /** Does nothing if the store is running. */
  start = (): undefined => {
    this.#end ??= this.#store?.start?.() ?? (() => {})
  }

  /** The next instance makes a new store. */
  drop = () => {
    this.#end?.()
    this.#store = this.#end = undefined
  }
}

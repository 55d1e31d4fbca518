/** Runs from `start` until the function that it returns is called. */
interface Runnable {
  start?(): () => void
}

/** The store of a screen that goes on while the system draws the screen anew. It ends when the screen has closed. */
export class KeptStore {
  #store?: Runnable
  #end?: () => void

  /** Returns the store of the instance before, if there was one. */
  take<Store extends Runnable>(make: () => Store): Store {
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

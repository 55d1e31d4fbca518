/** Lets one asynchronous step run at a time; the others follow in the order in which they came. */
export class AsyncLock {
  #last: Promise<void> = Promise.resolve()
  #steps = 0

  get isLock(): boolean {
    return this.#steps > 0
  }

  /** Settles when the step has run, with its failure if it fails. A step must not wait for its own lock. */
  synchronized(step: () => unknown): Promise<void> {
    this.#steps++
    const run = this.#last.then(async () => {
      try {
        await step()
      } finally {
        this.#steps--
      }
    })
    this.#last = run.catch(() => {})
    return run
  }
}

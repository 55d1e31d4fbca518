/** A mutex: runs asynchronous steps one at a time, first come, first served. */
export class AsyncLock {
  #last: Promise<unknown> = Promise.resolve()

  /**
   * Resolves or rejects as `step` does; a failure doesn't block later steps. Deadlocks if `step` waits for
   * the same lock.
   */
  synchronized<Result>(step: () => Result | PromiseLike<Result>): Promise<Result> {
    const run = this.#last.then(step)
    this.#last = run.catch(() => {})
    return run
  }
}

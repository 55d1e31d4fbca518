/** A mutex: one asynchronous step runs at a time, the others follow in the order in which they came. */
export class AsyncLock {
  #last: Promise<unknown> = Promise.resolve()

  /** Settles as the step does, and goes on after a failure. A step must not wait for its own lock. */
  synchronized<Result>(step: () => Result | PromiseLike<Result>): Promise<Result> {
    const run = this.#last.then(step)
    this.#last = run.catch(() => {})
    return run
  }
}

type Outcome<Value> = { isDone: true; value: Value } | { isDone: false; failure: unknown }

/** What came of it, as a value: for steps where a failure leads on, too. */
export const outcomeOf = <Value>(work: Promise<Value>): Promise<Outcome<Value>> =>
  work.then(
    value => ({ isDone: true, value }),
    (failure: unknown) => ({ isDone: false, failure }),
  )

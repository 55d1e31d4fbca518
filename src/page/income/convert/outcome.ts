type Outcome<Value> = { isDone: true; value: Value } | { isDone: false; failure: unknown }

/** Resolves with success or failure as a value, for steps that continue after a failure. */
export const outcomeOf = <Value>(work: Promise<Value>): Promise<Outcome<Value>> =>
  work.then(
    value => ({ isDone: true, value }),
    (failure: unknown) => ({ isDone: false, failure }),
  )

/** Ends a `switch` over a union: a new case fails to compile until it is handled. */
export function assertNever(value: never): never {
  throw new TypeError(`Unhandled case: ${typeof value}`)
}

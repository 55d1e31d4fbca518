const LARGEST = 2_147_483_647

function numbers(seed: number) {
  let state = seed
  return () => {
    state = (state * 48_271) % LARGEST
    return state
  }
}

/** Returns a random choice that is reproducible for each story number. */
export function dice(story: number) {
  const next = numbers(story)
  return <T>(sides: readonly T[]): T => sides[next() % sides.length]!
}

/** Returns a reproducible replacement for `Math.random`. */
export function randomOf(seed: number) {
  const next = numbers(seed)
  return () => next() / LARGEST
}

/** Returns the seeds of randomised tests: all of them in `npm test -- --all`, every fifth otherwise. */
export const stories = (count: number) =>
  Array.from({ length: count }, (_, at) => at + 1).filter(story => process.env.ALL_STORIES || story % 5 === 1)

/** Start time of randomised tests, so that their results don't depend on the date. */
export const MORNING = new Date(2026, 0, 5, 9)

const LARGEST = 2_147_483_647

function numbers(seed: number) {
  let state = seed
  return () => {
    state = (state * 48_271) % LARGEST
    return state
  }
}

/** Throws the same numbers for the same story, so that one that goes wrong can be told again. */
export function dice(story: number) {
  const next = numbers(story)
  return <T>(sides: readonly T[]): T => sides[next() % sides.length]!
}

/** Stands in for `Math.random`. */
export function randomOf(seed: number) {
  const next = numbers(seed)
  return () => next() / LARGEST
}

/** The numbers of random stories. `npm test` tells them all, any other run every fifth. */
export const stories = (count: number) =>
  Array.from({ length: count }, (_, at) => at + 1).filter(story => process.env.ALL_STORIES || story % 5 === 1)

/** When every story begins, so that none depends on the day it is told. */
export const MORNING = new Date(2026, 0, 5, 9)

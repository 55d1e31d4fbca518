/** Throws the same numbers for the same story, so that one that goes wrong can be told again. */
export function dice(story: number) {
  let state = story
  return <T>(sides: readonly T[]): T => {
    state = (state * 48_271) % 2_147_483_647
    return sides[state % sides.length]!
  }
}

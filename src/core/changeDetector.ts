/**
 * Returns a function that tells whether `read` returns something else than at the last call, or than now at the first. `read`
 * returns true while something is being made: that it gets finished is no change.
 */
export function changeDetector(read: () => unknown): () => boolean {
  let known = read()
  return () => {
    const before = known
    known = read()
    return before !== true && known !== before
  }
}

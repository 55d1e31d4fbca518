/** Returns a function that tells whether `read` returns something else than at the last call, or than now at the first. */
export function changeDetector(read: () => unknown): () => boolean {
  let known = read()
  return () => {
    const before = known
    known = read()
    return known !== before
  }
}

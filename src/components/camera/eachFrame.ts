/** Runs before each picture that the phone draws. Returns what stops it. */
export function eachFrame(run: (now: number) => void): () => void {
  let request = 0
  const frame = (now: number) => {
    request = requestAnimationFrame(frame)
    run(now)
  }
  request = requestAnimationFrame(frame)
  return () => cancelAnimationFrame(request)
}

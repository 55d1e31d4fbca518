/** Calls `run` before each frame is drawn. Returns the function that stops it. */
export function eachFrame(run: (now: number) => void): () => void {
  let request = 0
  const frame = (now: number) => {
    request = requestAnimationFrame(frame)
    run(now)
  }
  request = requestAnimationFrame(frame)
  return () => cancelAnimationFrame(request)
}

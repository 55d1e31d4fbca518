/** Ignores unhandled promise rejections, as phones do. */
export function onUncaughtError(handle: (error: unknown) => void) {
  if (typeof window !== 'undefined') window.addEventListener('error', ({ error }) => error && handle(error))
}

/** As on phones, a rejected promise that nobody waits for is no uncaught error. */
export function onUncaughtError(handle: (error: unknown) => void) {
  if (typeof window !== 'undefined') window.addEventListener('error', ({ error }) => error && handle(error))
}

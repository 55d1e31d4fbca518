interface ErrorUtils {
  setGlobalHandler(handler: (error: unknown) => void): void
}

/** Replaces the platform's own handler, which would end the app. */
export function onUncaughtError(handle: (error: unknown) => void) {
  const { ErrorUtils } = globalThis as { ErrorUtils?: ErrorUtils }
  ErrorUtils?.setGlobalHandler(handle)
}

/**
 * True for errors of the JavaScript engine, which only a mistake in the app's code causes. Failed requests, native
 * modules and the app's own refusals use other classes.
 */
export const isProgrammerError = (error: unknown): boolean =>
  [TypeError, ReferenceError, RangeError].some(kind => error instanceof kind)

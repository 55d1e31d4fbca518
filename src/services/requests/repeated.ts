let isRepeated = false

/**
 * Calls a function that is called again once the phone is back online. If the line breaks, nobody is told of the
 * requests that it sends at once: they come by themselves.
 */
export function repeated(load: () => void): void {
  isRepeated = true
  try {
    load()
  } finally {
    isRepeated = false
  }
}

/** Whether a request that begins now will be repeated. */
export const willBeRepeated = (): boolean => isRepeated

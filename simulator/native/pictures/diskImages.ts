/** Does nothing: the browser caches pictures itself. */
export const diskImages = { keep: (_uri: string): void => {} }

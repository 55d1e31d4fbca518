/** The browser keeps pictures by itself. */
export const diskImages = { keep: (_uri: string): void => {} }

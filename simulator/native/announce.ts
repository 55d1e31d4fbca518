/** Screen readers of the browser say the text, if the browser supports that. */
export const announce = (text: string): void =>
  (globalThis.document as { ariaNotify?(text: string): void } | undefined)?.ariaNotify?.(text)

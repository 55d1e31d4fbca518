/** The UTF-8 bytes of a text as standard Base64. */
export const Base64Encode = (text: string): string =>
  btoa(Array.from(new TextEncoder().encode(text), byte => String.fromCharCode(byte)).join(''))

/** Throws when the text is no Base64, or its bytes are no UTF-8. */
export const Base64Decode = (value: string): string =>
  new TextDecoder('utf-8', { fatal: true }).decode(
    Uint8Array.from(atob(value), character => character.charCodeAt(0)),
  )

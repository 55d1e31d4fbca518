/** Encodes a text's UTF-8 bytes as standard Base64. */
export const Base64Encode = (text: string): string =>
  btoa(Array.from(new TextEncoder().encode(text), byte => String.fromCharCode(byte)).join(''))

/** Throws if the text isn't valid Base64, or the bytes aren't valid UTF-8. */
export const Base64Decode = (value: string): string =>
  new TextDecoder('utf-8', { fatal: true }).decode(
    Uint8Array.from(atob(value), character => character.charCodeAt(0)),
  )

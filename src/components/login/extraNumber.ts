/**
 * Returns the digits of typed or pasted text. Removes `prefix`, which the field shows already and autofill adds again.
 */
export const extraNumber = (text = '', prefix = ''): string =>
  (prefix && text.trim().startsWith(prefix) ? text.trim().slice(prefix.length) : text).replace(/\D/g, '')

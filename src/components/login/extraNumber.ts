/** The digits of what was typed or pasted. A `prefix` stands before the field already, and phones offer it once more. */
export const extraNumber = (text = '', prefix = ''): string =>
  (prefix && text.trim().startsWith(prefix) ? text.trim().slice(prefix.length) : text).replace(/\D/g, '')

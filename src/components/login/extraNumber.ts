/**
 * Returns the digits of typed or pasted text. Removes `prefix`, such as "+86", which the field shows already. The plus of
 * another country stays, so that the server refuses the number: without it, it may be somebody else's.
 */
export function extraNumber(text = '', prefix = ''): string {
  if (!prefix) return text.replace(/\D/g, '')
  const number = text.replace(/[^\d+]/g, '').replace(/^00/, '+')
  return number.startsWith(prefix) ? number.slice(prefix.length) : number
}

const LONGEST = 254
const LONGEST_NAME = 64

/** A local part, and a domain of at least two labels that begin and end with a letter or digit. */
const ADDRESS = /^[\w.!#$%&'*+/=?^`{|}~-]+@[a-z\d]([a-z\d-]*[a-z\d])?(\.[a-z\d]([a-z\d-]*[a-z\d])?)+$/

/** Returns the typed address as the server expects it. */
export const normalizeEmail = (value?: string): string => (value ?? '').trim().toLowerCase()

export function isValidEmail(value?: string): boolean {
  const email = normalizeEmail(value)
  const name = email.slice(0, email.indexOf('@'))
  return (
    email.length <= LONGEST &&
    name.length <= LONGEST_NAME &&
    !/^\.|\.\.|\.$/.test(name) &&
    ADDRESS.test(email)
  )
}

/** Returns an address such as "le***@example.com"; empty if it isn't one. */
export function maskEmail(value?: string): string {
  const email = normalizeEmail(value)
  const at = email.indexOf('@')
  return at > 0 ? `${email.slice(0, Math.min(2, at))}***${email.slice(at)}` : ''
}

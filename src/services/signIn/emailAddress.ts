const LONGEST = 254
const LONGEST_NAME = 64

/** A name, and a domain of at least two labels that begin and end with a letter or digit. */
const ADDRESS = /^[\w.!#$%&'*+/=?^`{|}~-]+@[a-z\d]([a-z\d-]*[a-z\d])?(\.[a-z\d]([a-z\d-]*[a-z\d])?)+$/

/** The address that is sent, from what somebody typed. */
export const normalizeEmail = (value?: string): string => (value ?? '').trim().toLowerCase()

/** Whether a code can be sent there, as far as a phone can tell. */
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

/** "le***@example.com"; nothing for what is no address. */
export function maskEmail(value?: string): string {
  const email = normalizeEmail(value)
  const at = email.indexOf('@')
  return at > 0 ? `${email.slice(0, Math.min(2, at))}***${email.slice(at)}` : ''
}

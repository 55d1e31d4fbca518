/** Fields in which null means "not known yet", so it stays. */
const TELLING = ['supportedLanguages', 'result']

/**
 * Deletes null fields from a server record, in place, so that defaults apply. Array elements that are null
 * stay, because their position counts.
 */
export function withoutNulls<Value>(value: Value): Value {
  if (typeof value !== 'object' || value === null) return value
  for (const [name, inner] of Object.entries(value))
    if (inner !== null) withoutNulls(inner)
    else if (!Array.isArray(value) && !TELLING.includes(name)) Reflect.deleteProperty(value, name)
  return value
}

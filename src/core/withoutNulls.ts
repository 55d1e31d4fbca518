/**
 * Where a null is an answer of its own: nobody knows yet which languages a voice speaks, or what became of a purchase.
 */
const TELLING = ['supportedLanguages', 'result']

/**
 * Deletes the fields that are null from a record that was just read. Servers write null where a field has no value; to
 * the app such a field is missing, so that it gets its default. In lists places count, and null stays.
 */
export function withoutNulls<Value>(value: Value): Value {
  if (typeof value !== 'object' || value === null) return value
  for (const [name, inner] of Object.entries(value))
    if (inner !== null) withoutNulls(inner)
    else if (!Array.isArray(value) && !TELLING.includes(name)) Reflect.deleteProperty(value, name)
  return value
}

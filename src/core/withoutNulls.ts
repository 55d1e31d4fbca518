/**
 * Deletes all fields that are null from a record that was just read. Servers write null where a field has no value; to
 * the app such a field is missing, so that it gets its default. In lists places count, and null stays.
 */
export function withoutNulls<Value>(value: Value): Value {
  if (typeof value !== 'object' || value === null) return value
  for (const [name, inner] of Object.entries(value))
    if (inner === null && !Array.isArray(value)) Reflect.deleteProperty(value, name)
    else withoutNulls(inner)
  return value
}

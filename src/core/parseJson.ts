/**
 * What comes from outside as JSON: the value in a text, or a value that is none. Nothing for a damaged text; its error
 * would quote what people say, and end up in a log.
 */
export function parseJson(value: unknown): unknown {
  if (typeof value !== 'string') return value
  try {
    return JSON.parse(value)
  } catch {
    return undefined
  }
}

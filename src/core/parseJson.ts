/**
 * Parses text; returns other values unchanged. Undefined for damaged JSON: the parser's own error would quote
 * user text into the log.
 */
export function parseJson(value: unknown): unknown {
  if (typeof value !== 'string') return value
  try {
    return JSON.parse(value)
  } catch {
    return undefined
  }
}

/** True for a text that isn't valid JSON; an empty one counts as missing, not as damaged. */
export const isDamaged = (value: unknown) => Boolean(value) && parseJson(value) === undefined

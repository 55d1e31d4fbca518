/** Writes null for what has no value, as real servers do. */
export const toJson = (value: unknown): string => JSON.stringify(value, (_name, inner) => inner ?? null)

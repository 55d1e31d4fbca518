/** The value, or the end of the range that it lies beyond. */
export const clamp = (value: number, min: number, max: number) => Math.min(max, Math.max(min, value))

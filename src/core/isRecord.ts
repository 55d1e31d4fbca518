/** True for plain objects and class instances; false for arrays, dates, errors, maps and promises. */
export const isRecord = (value: unknown): value is Record<string, unknown> =>
  Object.prototype.toString.call(value) === '[object Object]'

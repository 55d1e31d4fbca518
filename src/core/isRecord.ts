/** A plain object or an instance of an own class: no list, date, error, map or promise. */
export const isRecord = (value: unknown): value is Record<string, unknown> =>
  Object.prototype.toString.call(value) === '[object Object]'

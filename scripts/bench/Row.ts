/** A row of the results: the app's value, and the one with which it is compared. */
export interface Row {
  what: string
  app: string
  beside: string
  /** The comparison, in the unit of `goal`. */
  compared: string
  goal?: string
  isReached?: boolean
}

export const median = (numbers: number[]): number => {
  const sorted = numbers.toSorted((a, b) => a - b)
  const middle = sorted.length >> 1
  return sorted.length % 2 ? sorted[middle]! : (sorted[middle - 1]! + sorted[middle]!) / 2
}

export const inMs = (milliseconds: number) => `${Math.round(milliseconds)} ms`

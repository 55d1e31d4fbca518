/** A line of the table: what the app takes, beside the least that does the same or the app at its best. */
export interface Row {
  what: string
  app: string
  beside: string
  /** How the two compare, in the words of the goal. */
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

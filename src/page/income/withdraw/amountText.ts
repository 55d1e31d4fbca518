/** Cleans a typed amount in yuan and caps it at `mostCents`. Returns undefined if the text isn't an amount. */
export function typedAmount(text: string, mostCents = Number.POSITIVE_INFINITY): string | undefined {
  const cleaned = text.replace(/[^\d.]/g, '')
  if (!/^\d*(\.\d{0,2})?$/.test(cleaned)) return
  return centsIn(cleaned) > mostCents ? plainAmount(mostCents) : cleaned
}

/** Counts digit by digit: 0.29 * 100 isn't 29 in floating point. */
export function centsIn(amount: string): number {
  const [yuan = '', cents = ''] = amount.split('.')
  return Number(yuan) * 100 + Number(cents.padEnd(2, '0'))
}

/** Formats cents as yuan without trailing zeros: 1250 as "12.5". */
export const plainAmount = (cents: number): string => String(cents / 100)

/** What somebody types for an amount in yuan, as far as it can be one; nothing when the change doesn't count. */
export function typedAmount(text: string, mostCents = Number.POSITIVE_INFINITY): string | undefined {
  const cleaned = text.replace(/[^\d.]/g, '')
  if (!/^\d*(\.\d{0,2})?$/.test(cleaned)) return
  return centsIn(cleaned) > mostCents ? plainAmount(mostCents) : cleaned
}

/** Counted digit by digit: 0.29 times a hundred isn't 29 for a computer. */
export function centsIn(amount: string): number {
  const [yuan = '', cents = ''] = amount.split('.')
  return Number(yuan) * 100 + Number(cents.padEnd(2, '0'))
}

/** "12.5", as people write it. */
export const plainAmount = (cents: number): string => String(cents / 100)

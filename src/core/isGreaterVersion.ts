/**
 * Returns whether `other` is greater than `base`, or with `orEqual` at least as great. Compares part by part as numbers;
 * parts that don't begin with a digit are skipped.
 */
export function isGreaterVersion(
  base: string | undefined,
  other: string | undefined,
  orEqual = false,
): boolean {
  const [old, young] = [base, other].map(version => (version ?? '').split('.'))
  for (let index = 0; index < Math.max(old!.length, young!.length); index++) {
    const difference = Number.parseInt(young![index] ?? '0', 10) - Number.parseInt(old![index] ?? '0', 10)
    if (difference) return difference > 0
  }
  return orEqual
}

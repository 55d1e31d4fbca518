const ID_NUMBER = /^\d{6}(\d{4})(\d{2})(\d{2})\d{3}[\dX]$/
const OF_AGE = 18

/** What a mainland resident's ID number says of a person's age. Whether it is genuine, the server decides. */
export const IdCardUtil = {
  /** Whole years, by the phone's calendar; null for a number that gives no date up to now. */
  getAgeFromIdCard(idNumber: unknown, now = new Date()): number | null {
    const found = String(idNumber ?? '')
      .trim()
      .toUpperCase()
      .match(ID_NUMBER)
    if (!found) return null
    const [year, month, day] = found.slice(1).map(Number) as [number, number, number]
    const birth = new Date(year, month - 1, day)
    const exists = birth.getFullYear() === year && birth.getMonth() === month - 1 && birth.getDate() === day
    if (!exists || birth > now) return null
    const birthday = new Date(now.getFullYear(), month - 1, day)
    const isAhead = now < birthday
    return now.getFullYear() - year - (isAhead ? 1 : 0)
  },

  isUnder18ByIdCard(idNumber: unknown, now?: Date): boolean {
    const age = IdCardUtil.getAgeFromIdCard(idNumber, now)
    return age !== null && age < OF_AGE
  },

  /** An age that the server doesn't tell is no reason to doubt. */
  isAdultCertified(isCertified: unknown, age: unknown): boolean {
    if (!isCertified) return false
    const years = age === null || age === undefined || age === '' ? Number.NaN : Number(age)
    return !(years < OF_AGE)
  },
}

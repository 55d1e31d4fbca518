const ID_NUMBER = /^\d{6}(\d{4})(\d{2})(\d{2})\d{3}[\dX]$/
const OF_AGE = 18

/** Reads the age from a mainland ID number. Only the server can tell whether the number is genuine. */
export const IdCardUtil = {
  /** Returns full years, by the phone's calendar. Null for an invalid number or a birth date in the future. */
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

  /** An unknown age counts as adult. */
  isAdultCertified(isCertified: unknown, age: unknown): boolean {
    if (!isCertified) return false
    const years = age === null || age === undefined || age === '' ? Number.NaN : Number(age)
    return !(years < OF_AGE)
  },
}

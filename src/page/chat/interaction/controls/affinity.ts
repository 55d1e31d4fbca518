import type { HomeRole } from '../../frames'

/** Affinity between user and role: points within a level. */
export interface AffinitySnapshot {
  current: number
  max: number
  /** Absent if unknown. */
  level?: number
}

const numberOf = (value: unknown) =>
  typeof value === 'number' || (typeof value === 'string' && value.trim()) ? Number(value) : Number.NaN

/** Reads the server's values; undefined if they are invalid. */
export function affinitySnapshot(liking: HomeRole['likingDegree']): AffinitySnapshot | undefined {
  const value = numberOf(liking?.likingDegreeValue)
  const max = numberOf(liking?.maxLikingDegree)
  if (!(value >= 0) || !(max > 0)) return
  const level = numberOf(liking?.currentLevel)
  return { current: Math.min(value, max), max, ...(level > 0 && { level }) }
}

export const affinityFraction = (snapshot?: AffinitySnapshot) =>
  snapshot ? snapshot.current / snapshot.max : 0

export const sameAffinity = (one?: AffinitySnapshot, other?: AffinitySnapshot) =>
  one?.current === other?.current && one?.max === other?.max && one?.level === other?.level

export const isLevelUp = (before: AffinitySnapshot, after: AffinitySnapshot) =>
  before.level !== undefined && after.level !== undefined && after.level > before.level

/** Points that the user has won, with the affinity before and after. */
export interface AffinityAward {
  id: string
  amount: number
  before: HomeRole['likingDegree']
  after: HomeRole['likingDegree']
}

export interface AffinityChange {
  amount: number
  before: AffinitySnapshot
  after: AffinitySnapshot
}

/** Returns the change that an award makes, or undefined if the award is invalid. */
export function validAffinityAward(award: AffinityAward | null): AffinityChange | undefined {
  const before = affinitySnapshot(award?.before)
  const after = affinitySnapshot(award?.after)
  if (!award?.id || !(award.amount > 0) || !Number.isFinite(award.amount) || !before || !after) return
  return { amount: award.amount, before, after }
}

/** Whether a part of the outfit unlocks between the two levels. */
export const opensSomething = (levels: readonly number[], before: number, after: number) =>
  levels.some(level => before < level && level <= after)

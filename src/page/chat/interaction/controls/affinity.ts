import type { HomeRole } from '../../frames'

/** How close somebody is to a role: points of a level. */
export interface AffinitySnapshot {
  current: number
  max: number
  /** None when it isn't known. */
  level?: number
}

const numberOf = (value: unknown) =>
  typeof value === 'number' || (typeof value === 'string' && value.trim()) ? Number(value) : Number.NaN

/** What the server says, as far as it makes sense. */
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

/** Points that somebody has won, and how close the two were before and after. */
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

/** What is told of an award, if it makes sense. */
export function validAffinityAward(award: AffinityAward | null): AffinityChange | undefined {
  const before = affinitySnapshot(award?.before)
  const after = affinitySnapshot(award?.after)
  if (!award?.id || !(award.amount > 0) || !Number.isFinite(award.amount) || !before || !after) return
  return { amount: award.amount, before, after }
}

/** Whether something of the outfit opens between the two levels. */
export const opensSomething = (levels: readonly number[], before: number, after: number) =>
  levels.some(level => before < level && level <= after)

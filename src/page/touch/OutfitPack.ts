import { isRecord } from '../../core/isRecord'

/** Coordinates from 0 to 1 on the role's picture; the origin is its upper left corner. */
export type PicturePoint = [x: number, y: number]
export type Polygon = PicturePoint[]

export type OutfitGesture =
  | { kind: 'poke'; count: number; gapMs: number }
  | { kind: 'rub'; durationMs: number }
  /** `distance` is a part of the picture's height. */
  | { kind: 'lift'; distance: number }

/** Alternative clip for a slot's reaction. */
interface OutfitVariant {
  id: string
  videoUrl: string
  sideMaskUrl: string
  weight?: number
}

/** A touchable part of the outfit, and the reaction to it. */
export interface OutfitSlot {
  id: string
  enabled?: boolean
  minLikingLevel?: number | null
  videoUrl: string
  sideMaskUrl: string
  /** Sent in the user's name when the role reacts. */
  userUtterance: string
  regions: Polygon[]
  gesture: OutfitGesture
  variants?: OutfitVariant[]
  /** Chance of a variant after 0, 1, 2 … usual reactions in a row. */
  variantPolicy?: { chanceSteps: number[] } | null
  /** True if the picture isn't warped under the finger. */
  fixed?: boolean
  /** Farthest that the picture is warped, in hundredths of its width. */
  travel?: number | null
  stiffness?: number | null
  settleMs?: number | null
}

/** What an outfit lets the user touch, as the server sends it. */
export interface OutfitPack {
  version: 1
  enabled: true
  slots: OutfitSlot[]
}

type Loose<Checked> = { [Field in keyof Checked]?: unknown }

const isText = (value: unknown): value is string => typeof value === 'string' && value.trim() !== ''
const isUrl = (value: unknown) => typeof value === 'string' && /^https?:\/\/[^/\s]+\//i.test(value)
const isCount = (value: unknown) => Number.isSafeInteger(value) && (value as number) >= 1
const isAbove0 = (value: unknown) => typeof value === 'number' && value > 0
const isPart = (value: unknown) => Number.isFinite(value) && (value as number) >= 0 && (value as number) <= 1

const isPolygon = (value: unknown) =>
  Array.isArray(value) &&
  value.length >= 3 &&
  value.every(point => Array.isArray(point) && point.length === 2 && point.every(isPart))

function isGesture(value: unknown) {
  if (!isRecord(value)) return false
  const { kind, count, gapMs, durationMs, distance } = value
  if (kind === 'poke') return isCount(count) && isAbove0(gapMs)
  if (kind === 'rub') return isAbove0(durationMs)
  return kind === 'lift' && isAbove0(distance) && isPart(distance)
}

function isSlot(value: unknown): value is OutfitSlot {
  if (!isRecord(value)) return false
  const { id, enabled, minLikingLevel, videoUrl, userUtterance, regions, gesture } =
    value as Loose<OutfitSlot>
  return (
    enabled !== false &&
    typeof id === 'string' &&
    id !== '' &&
    (minLikingLevel === undefined || minLikingLevel === null || isCount(minLikingLevel)) &&
    isUrl(videoUrl) &&
    isText(userUtterance) &&
    Array.isArray(regions) &&
    regions.length > 0 &&
    regions.every(isPolygon) &&
    isGesture(gesture)
  )
}

/** Chances must not fall, and the last one must be 1. */
const areChances = (steps: unknown) =>
  Array.isArray(steps) &&
  steps.every((step, index) => isPart(step) && (index === 0 || step >= steps[index - 1])) &&
  steps.at(-1) === 1

const areVariants = (variants: unknown) =>
  Array.isArray(variants) &&
  variants.length > 0 &&
  variants.every(
    variant =>
      isRecord(variant) &&
      isText(variant.id) &&
      isUrl(variant.videoUrl) &&
      (variant.weight === undefined || isCount(variant.weight)),
  ) &&
  new Set(variants.map(({ id }) => id)).size === variants.length

/** Drops all variants of a slot if any of them is invalid. */
const withReactionVariants = (slot: OutfitSlot): OutfitSlot =>
  areVariants(slot.variants) && areChances(slot.variantPolicy?.chanceSteps)
    ? slot
    : { ...slot, variants: [], variantPolicy: null }

/** Returns the pack with its valid slots, or null if there are none. */
export function usablePack(interaction: unknown): OutfitPack | null {
  if (!isRecord(interaction)) return null
  const { version, enabled, slots } = interaction
  if (version !== 1 || enabled !== true || !Array.isArray(slots)) return null
  const kept = new Map<string, OutfitSlot>()
  for (const slot of slots)
    if (isSlot(slot) && !kept.has(slot.id)) kept.set(slot.id, withReactionVariants(slot))
  if (!kept.size) return null
  return { ...interaction, version, enabled, slots: [...kept.values()] }
}

/** Like `usablePack`, for the player of masked clips: null if any reaction lacks its masked clip. */
export function characterPack(interaction: unknown): OutfitPack | null {
  const pack = usablePack(interaction)
  const clips = pack?.slots.flatMap(slot => [slot, ...(slot.variants ?? [])])
  if (!pack || !clips?.every(({ sideMaskUrl }) => isUrl(sideMaskUrl))) return null
  const masked = <Clip extends { videoUrl: string; sideMaskUrl: string }>(clip: Clip) => ({
    ...clip,
    videoUrl: clip.sideMaskUrl,
  })
  return {
    ...pack,
    slots: pack.slots.map(slot => ({ ...masked(slot), variants: slot.variants?.map(masked) })),
  }
}

/** Each answer of the server signs the addresses of the clips anew. */
const withoutSignatures = (pack: OutfitPack) =>
  JSON.stringify(pack, (_key, value) => (isUrl(value) ? value.split('?', 1)[0] : value))

export const isSamePack = (one: OutfitPack, other: OutfitPack) =>
  withoutSignatures(one) === withoutSignatures(other)

export const requiredLikingLevel = ({ minLikingLevel }: OutfitSlot) => minLikingLevel ?? 1

/** An unknown level unlocks only what level 1 does. */
export function unlockedByLiking(slot: OutfitSlot, level: unknown): boolean {
  const required = requiredLikingLevel(slot)
  return required === 1 || (Number.isInteger(Number(level)) && Number(level) >= required)
}

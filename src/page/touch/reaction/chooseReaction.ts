import type { OutfitSlot } from '../OutfitPack'

interface Choice {
  videoUrl: string
  /** True for one of the slot's variants, false for its usual clip. */
  alternate: boolean
  variantId?: string
}

/** Returns the clip of a slot's reaction. `misses` counts usual reactions since the last variant. */
export function chooseReaction(slot: OutfitSlot, misses = 0, random = Math.random): Choice {
  const { variants = [], variantPolicy } = slot
  const steps = variantPolicy?.chanceSteps ?? []
  const chance = variants.length ? (steps[Math.min(misses, steps.length - 1)] ?? 0) : 0
  if (chance < 1 && random() >= chance) return { videoUrl: slot.videoUrl, alternate: false }
  const weights = variants.map(({ weight = 1 }) => weight)
  let left = random() * weights.reduce((sum, weight) => sum + weight, 0)
  const index = weights.findIndex(weight => {
    left -= weight
    return left < 0
  })
  const { videoUrl, id } = variants.at(index)!
  return { videoUrl, alternate: true, variantId: id }
}

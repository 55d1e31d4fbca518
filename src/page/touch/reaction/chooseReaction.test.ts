import { expect, test } from 'vitest'
import { storage } from '../../../native/files/storage'
import type { OutfitSlot } from '../OutfitPack'
import { chooseReaction } from './chooseReaction'
import { VariantMemory } from './VariantHistory'

const slot = {
  videoUrl: 'usual',
  variants: [
    { id: 'rare', videoUrl: 'rare' },
    { id: 'rarer', videoUrl: 'rarer', weight: 3 },
  ],
  variantPolicy: { chanceSteps: [0.2, 0.5, 1] },
} as OutfitSlot

test('something else comes by the third time, also when the app was closed in between', async () => {
  const shown: string[] = []
  for (let touch = 0; touch < 6; touch++) {
    const memory = new VariantMemory(storage)
    const entry = await memory.load([1, 2, 'C2', 3], 'head')
    const { videoUrl, alternate } = chooseReaction(slot, entry.misses, () => 0.6)
    shown.push(videoUrl)
    memory.shown(entry, alternate, 3)
    await entry.saved
  }
  expect(shown).toEqual(['usual', 'usual', 'rarer', 'usual', 'usual', 'rarer'])
  expect(chooseReaction(slot, 0, () => 0.1).videoUrl).toBe('rare')
})

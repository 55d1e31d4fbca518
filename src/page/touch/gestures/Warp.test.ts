/*
 * Drives Warp with hand-made animation frames, to check that null settings from the server act
 * like missing ones.
 */
import { expect, test, vi } from 'vitest'
import type { OutfitSlot } from '../OutfitPack'
import { Warp } from './Warp'

/** Returns how far the cloth has moved after each frame while a finger pulls it. */
function pulled(slot: Partial<OutfitSlot>) {
  let frame = (_now: number) => {}
  vi.stubGlobal('requestAnimationFrame', (run: typeof frame) => {
    frame = run
    return 1
  })
  const picture = { width: 1, height: 1 }
  const ways: number[] = []
  const player = { setOutfitWarp: (warp: { delta: number[] } | null) => void ways.push(warp?.delta[0] ?? 0) }
  const warp = new Warp({ host: { frame: picture, player }, isEnabled: true } as never)
  warp.start({ travel: 3, ...slot } as OutfitSlot, [0.5, 0.5], [], picture as never)
  warp.move([0.6, 0.5])
  // Six frames, from 16 to 96. The target is 0.1 * 0.03 / (0.03 + 0.1), about 0.023, and the cloth
  // covers some 89% of it, about 0.02.
  for (let now = 16; now < 100; now += 16) frame(now)
  return ways
}

test('cloth for which the server names no stiffness gives way like any other', () => {
  const usual = pulled({})
  expect(usual.at(-1)).toBeGreaterThan(0.01)
  expect(pulled({ stiffness: null, settleMs: null })).toEqual(usual)
})

/*
 * Plays scripted finger paths to a new `OutfitGesture` and checks which slot it recognises first,
 * if any. Each path is one finger, from touching down to lifting, and the paths of a case share
 * one recogniser, so that taps can add up.
 */
import { expect, test } from 'vitest'
import type { OutfitSlot, PicturePoint, OutfitGesture as Wanted } from '../OutfitPack'
import { OutfitGesture } from './OutfitGesture'

/** All slots have the same square region in the middle. */
const slot = (id: string, gesture: Wanted) =>
  ({
    id,
    gesture,
    regions: [
      [
        [0.4, 0.4],
        [0.6, 0.4],
        [0.6, 0.6],
        [0.4, 0.6],
      ],
    ],
  }) as OutfitSlot
const TAP = slot('tap', { kind: 'poke', count: 1, gapMs: 400 })
const TWO_TAPS = slot('two taps', { kind: 'poke', count: 2, gapMs: 400 })
const STROKE = slot('stroke', { kind: 'rub', durationMs: 500 })
const LIFT = slot('lift', { kind: 'lift', distance: 0.05 })

/**
 * Times are in milliseconds. `strokes(0, 700, 0)` gives 14 points and so 13 steps of 50 ms, each
 * 0.04 long: the 500 ms of `STROKE` are reached at the tenth.
 */
type Way = [x: number, y: number, time: number][]

/** Strokes back and forth sideways, between two times. */
const strokes = (from: number, to: number, time: number, y = 0.5): Way =>
  Array.from({ length: (to - from) / 50 }, (_, step) => [0.5 + 0.04 * (step % 2), y, time + 50 * step])

const [still, away]: PicturePoint[] = [
  [0.5, 0.5],
  [0.8, 0.5],
]
/**
 * 80 ms is well below the 290 ms limit of a tap; the resting finger passes 400 to exceed it.
 */
const tap = (time: number, lasts = 80): Way => [
  [...still!, time],
  [...still!, time + lasts],
]

// Gaps run from the end of one tap to the end of the next: starts at 0 and 300 give 300 ms, within
// the allowed 400, but 0 and 600 don't. The interrupted strokes count 250 ms before the break and
// 150 after it, since the step across the break adds nothing: 400 is short of 500.
test.each<[string, OutfitSlot[], Way[], string | undefined]>([
  ['a tap', [TAP], [tap(0)], 'tap'],
  [
    'a trembling one',
    [TAP],
    [
      [
        [0.5, 0.5, 0],
        [0.505, 0.5, 40],
        [0.5, 0.505, 80],
      ],
    ],
    'tap',
  ],
  ['a finger that rests', [TAP], [tap(0, 400)], undefined],
  [
    'a finger that slides on',
    [TAP],
    [
      [
        [0.5, 0.5, 0],
        [0.55, 0.5, 80],
      ],
    ],
    undefined,
  ],
  ['two taps', [TWO_TAPS], [tap(0), tap(300)], 'two taps'],
  ['two taps far apart', [TWO_TAPS], [tap(0), tap(600)], undefined],
  ['the second and third of three', [TWO_TAPS], [tap(0), tap(600), tap(900)], 'two taps'],
  ['a hand that strokes', [STROKE], [strokes(0, 700, 0)], 'stroke'],
  ['one that stops too soon', [STROKE], [strokes(0, 400, 0)], undefined],
  ['one that rests in between', [STROKE], [[...strokes(0, 300, 0), ...strokes(0, 200, 5000)]], undefined],
  [
    'one that strokes beside it in between',
    [STROKE],
    [[...strokes(0, 300, 0), ...strokes(0, 600, 300, 0.8), ...strokes(0, 200, 900)]],
    undefined,
  ],
  [
    'a hand that lifts',
    [LIFT],
    [
      [
        [0.5, 0.5, 0],
        [0.52, 0.44, 200],
      ],
    ],
    'lift',
  ],
  [
    'one that pushes aside',
    [LIFT],
    [
      [
        [0.5, 0.5, 0],
        [0.62, 0.44, 200],
      ],
    ],
    undefined,
  ],
  ['a stroke where taps are known, too', [TAP, STROKE], [strokes(0, 700, 0)], 'stroke'],
  [
    'a hand somewhere else',
    [TAP, STROKE, LIFT],
    [
      [
        [...away!, 0],
        [...away!, 80],
      ],
    ],
    undefined,
  ],
])('%s is understood', (_case, slots, fingers, meant) => {
  const gesture = new OutfitGesture()
  const understood = fingers.flatMap(way => {
    const [[x, y, time], ...rest] = way as [Way[0], ...Way]
    // The last point goes to `up`, which treats it as a move first, so a lift can be completed
    // there.
    const [lastX, lastY, lastTime] = rest.pop()!
    gesture.down(slots, [x, y], time)
    return [
      ...rest.map(([x, y, time]) => gesture.move([x, y], time)),
      gesture.up([lastX, lastY], lastTime),
    ].flatMap(slot => slot?.id ?? [])
  })
  // `undefined` means that no step of any finger completed a gesture.
  expect(understood[0]).toBe(meant)
})

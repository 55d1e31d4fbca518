import type { Animated } from 'react-native'
import { expect, test, vi } from 'vitest'
import { dice } from '../../../../sandbox/testing/dice'
import type { Point } from '../../../core/geometry'
import { localCompanions, peripheralPieces, starAnchor } from './curtain'
import { LONGEST, Ribbon } from './Ribbon'
import { TouchLight } from './TouchLight'

const STAGE = { x: 24, y: 48, width: 342, height: 750 }
const CONTROLS = [
  { x: 16, y: 60, width: 358, height: 44 },
  { x: 120, y: 740, width: 250, height: 48 },
]

test('the stars of a reaction cover no control, wherever it was touched', () => {
  for (let x = 0; x <= 390; x += 13)
    for (let y = 0; y <= 844; y += 13) {
      const star = starAnchor({ x, y }, STAGE, CONTROLS)
      const stars = [
        ...(star ? [star, ...localCompanions(star, STAGE, CONTROLS)] : []),
        ...peripheralPieces(STAGE, CONTROLS),
      ]
      const covering = stars.filter(({ x, y, size }) =>
        CONTROLS.some(
          control =>
            Math.abs(x - control.x - control.width / 2) < (size + control.width) / 2 &&
            Math.abs(y - control.y - control.height / 2) < (size + control.height) / 2,
        ),
      )
      expect(covering).toEqual([])
    }
  expect(starAnchor({ x: 195, y: 400 }, STAGE, CONTROLS)).toMatchObject({ x: 195, y: 304 })
})

const read = (value: Animated.Value | Animated.ValueXY) =>
  (value as unknown as { __getValue(): never }).__getValue()

/** Returns the visible pieces, the newest first, each with its ends. */
const seen = ({ pieces, way, visibleLength }: Ribbon) =>
  pieces
    .map(piece => {
      const length: number = read(piece.length)
      const turn: number = read(piece.turn)
      const { x, y }: Point = read(piece.middle)
      const end = (side: 1 | -1) => ({
        x: x + (side * length * Math.cos(turn)) / 2,
        y: y + (side * length * Math.sin(turn)) / 2,
      })
      return { length, behind: read(way) - read(piece.way), from: end(-1), to: end(1) }
    })
    .filter(({ length, behind }) => length > 0 && behind < read(visibleLength))
    .toSorted((one, other) => one.behind - other.behind)

test('the ribbon hangs together and stays short behind the finger, however that goes', () => {
  const roll = dice(3)
  const ribbon = new Ribbon()
  let finger = { x: 200, y: 400 }
  ribbon.begin(finger, 0)
  for (let time = 0; time < 20_000; time += roll([8, 16, 40])) {
    finger = {
      x: finger.x + roll([-40, -9, -1, 0, 0, 2, 14]),
      y: finger.y + roll([-12, -1, 0, 0, 1, 11, 35]),
    }
    ribbon.extend(finger, time)
    const pieces = seen(ribbon)
    const gap = (one: Point, other: Point) => Math.hypot(one.x - other.x, one.y - other.y)
    expect(pieces.reduce((sum, { length }) => sum + length, 0)).toBeLessThan(LONGEST + 15)
    if (pieces[0]) expect(gap(pieces[0].to, finger)).toBeLessThan(7)
    for (const [at, piece] of pieces.entries())
      if (at) expect(gap(pieces[at - 1]!.from, piece.to)).toBeLessThan(0.01)
  }
  ribbon.extend({ x: 10, y: 10 }, 30_000)
  expect(seen(ribbon)).toEqual([])
})

test('a hand that strokes on after a rest draws a new line, also if it never lay quite still', () => {
  vi.useFakeTimers()
  const light = new TouchLight({
    controls: { measure: async () => [] },
    report() {},
    celebrate() {},
  })
  const screen = { x: 0, y: 0, width: 390, height: 844 }
  light.setPlaces(screen, screen, [])
  light.setReduced(false)
  let time = 0
  const rub = (pageX: number) => {
    vi.advanceTimersByTime(16)
    time += 16
    light.show({ kind: 'rub', pageX, pageY: 400, time })
  }
  light.show({ kind: 'contact', pageX: 100, pageY: 400, time, touchId: 1 })
  for (let step = 1; step <= 20; step++) rub(100 + 8 * step)
  for (let step = 0; step < 70; step++) rub(260 + 0.3 * (step % 2))
  rub(264)
  rub(268)
  const length = seen(light.ribbon).reduce((sum, piece) => sum + piece.length, 0)
  expect(length).toBeLessThan(10)
})

/*
 * Checks when the scheduler lets pulses through, with a fake motor that writes them to `felt` and
 * a clock, `now`, that the tests move by hand. `phone` gives a scheduler that is switched on and
 * in the scene, and `stroke` sends it a touch while advancing the clock.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { InteractionHapticScheduler } from './InteractionHapticScheduler'

const felt: string[] = []
let now = 0

/** A phone with a motor that records its pulses. */
function phone() {
  const scheduler = new InteractionHapticScheduler(
    {
      touchSlop: 6,
      prepare: () => {},
      gesture: (kind, isHotspot) => felt.push(`${kind} ${isHotspot ? 'on' : 'beside'} ${now}`),
      achievement: isShort => felt.push(isShort ? 'second half of the joy' : 'joy'),
      stop: () => {},
      diagnostics: async () => null,
    },
    () => now,
  )
  scheduler.setMode('gentle')
  scheduler.enter()
  return scheduler
}

/**
 * `age` sets the arrival back: with 100, the sample is already 100 old when the scheduler gets it.
 */
const sample = (x: number, age = 0) => ({ id: 1, x, y: 0, time: now, receivedAt: now - age })

/** Touches and strokes, one point a millisecond. */
function stroke(scheduler: InteractionHapticScheduler, lasts: number, age = 0) {
  scheduler.begin(sample(0, age))
  scheduler.contact(1, true)
  for (const end = now + lasts; now < end; now += 16) scheduler.move(sample(now % 300, age), true)
}

beforeEach(() => {
  vi.useFakeTimers()
  // Empties the array in place, because the fake motor pushes into this same one.
  felt.length = now = 0
})

test('a stroking hand feels her, and is never drummed upon', () => {
  stroke(phone(), 3000)
  // The time is the last word of each record, as in 'contact on 0'.
  const times = felt.map(pulse => Number(pulse.split(' ').at(-1)))
  expect(felt[0]).toBe('contact on 0')
  expect(times.length).toBeGreaterThan(8)
  for (const [at, time] of times.entries()) {
    if (at) expect(time - times[at - 1]!).toBeGreaterThanOrEqual(230)
    expect(times.filter(other => other >= time && other < time + 1000).length).toBeLessThanOrEqual(5)
  }
})

test.each<[string, (scheduler: InteractionHapticScheduler) => void, number?]>([
  ['who wants to feel nothing', scheduler => scheduler.setMode('off')],
  ['the microphone is open', scheduler => scheduler.setCapture(true)],
  ['she is not there', scheduler => scheduler.exit()],
  ['the phone was busy, and the pulse would come late', () => {}, 100],
])('nothing is felt when %s', (_case, happens, age) => {
  // The phone is ready first, so each case takes away just one condition.
  const scheduler = phone()
  happens(scheduler)
  stroke(scheduler, 1000, age)
  expect(felt).toEqual([])
})

test('her joy is felt once, and goes on from the last touch', () => {
  const scheduler = phone()
  // Leaves the clock at 32, so the celebration follows closely on the contact pulse at 0.
  stroke(scheduler, 32)
  scheduler.celebrate(7, 700)
  scheduler.celebrate(7, 700)
  stroke(scheduler, 500)
  expect(felt).toEqual(['contact on 0', 'second half of the joy'])
  scheduler.end()
  // Fake timers and `now` are separate clocks, so both have to move on before the next joy.
  vi.advanceTimersByTime(700)
  now += 1000
  scheduler.celebrate(8, 700)
  expect(felt.at(-1)).toBe('joy')
})

/*
 * Runs the scheduler on a fake clock with a player that loads at once, and records the files it is
 * told to show. Time passes through the asynchronous timer call, which also lets the promises of
 * `prepare` settle between clips.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { SegmentScheduler } from './SegmentScheduler'

beforeEach(() => void vi.useFakeTimers())

/** Plays two idle clips of one second each; the fake player reports each as loaded. */
function play(files: Record<string, string[]>) {
  const shown: string[] = []
  const scheduler = new SegmentScheduler({
    videos: ['A', 'B'].map(url => ({ url, role: 'idle' })),
    // Each entry answers one request; an empty text or a used-up list counts as a failure.
    prepare: async url => files[url]!.shift(),
    onSegment: ({ localPath }) => {
      shown.push(localPath)
      scheduler.onLoaded(1)
    },
    random: () => 0,
  })
  scheduler.onLoaded(1)
  return { scheduler, shown, pass: (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000) }
}

test('the next clip comes at the end of a play-through, each file is fetched once', async () => {
  const { shown, pass } = play({ A: ['a.mp4'], B: ['b.mp4'] })
  await pass(0.9)
  expect(shown).toEqual([])
  await pass(2.2)
  expect(shown).toEqual(['b.mp4', 'a.mp4', 'b.mp4'])
})

test('a clip that can’t be had is asked for again while the current one repeats', async () => {
  // B fails at the start and after 1 second; the request at 2 seconds succeeds, so the switch
  // comes at 3.
  const { shown, pass } = play({ A: [], B: ['', '', 'b.mp4'] })
  await pass(2.5)
  expect(shown).toEqual([])
  await pass(1)
  expect(shown).toEqual(['b.mp4'])
})

test('a damaged clip is fetched anew', async () => {
  const { scheduler, shown, pass } = play({ A: ['a.mp4'], B: ['broken.mp4', 'b.mp4'] })
  await pass(1)
  // Forgets the broken file, so B is prepared again once A plays.
  scheduler.onDamaged({ url: 'B' })
  await pass(2)
  expect(shown).toEqual(['broken.mp4', 'a.mp4', 'b.mp4'])
})

test('a paused player turns to nothing, and plays its clip whole afterwards', async () => {
  const { scheduler, shown, pass } = play({ A: ['a.mp4'], B: ['b.mp4'] })
  await pass(0.5)
  scheduler.setActive(false)
  await pass(5)
  scheduler.setActive(true)
  // The full second starts again on resuming; with only the remaining half, B would already show
  // here.
  await pass(0.9)
  expect(shown).toEqual([])
  await pass(0.2)
  expect(shown).toEqual(['b.mp4'])
  scheduler.dispose()
  await pass(5)
  expect(shown).toHaveLength(1)
})

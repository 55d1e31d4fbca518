import { beforeEach, expect, test, vi } from 'vitest'
import { dice, stories } from '../../../../sandbox/testing/dice'
import { isKeptAwake } from '../../../../simulator/native/keepAwake'
import { SECOND } from '../../../core/time'
import { microphone } from '../../../native/media/microphone'
import { lengthFault } from './sampleRules'
import { VoiceRecording } from './VoiceRecording'

type Listener = Parameters<typeof microphone.listen>[0]

beforeEach(() => void vi.useFakeTimers())

/** A microphone controlled by the test; real phones deliver samples in chunks of any size. */
function hold(opensAfter = 0) {
  const open = new Set<Listener>()
  vi.spyOn(microphone, 'listen').mockImplementation(async listener => {
    if (opensAfter) await new Promise(resolve => setTimeout(resolve, opensAfter))
    open.add(listener)
    return () => open.delete(listener)
  })
  const hear = (length: number, sample = 9) => {
    for (const listener of open) listener(new Int16Array(length).fill(sample), 16_000)
  }
  return { open, hear }
}

test('a microphone that opens when nobody sees the recorder any more is closed again', async () => {
  const close = vi.fn()
  const opened = Promise.withResolvers<() => void>()
  vi.spyOn(microphone, 'listen').mockReturnValue(opened.promise)
  const recording = new VoiceRecording()
  const started = recording.start(
    () => 119,
    () => {},
  )
  recording.pause()
  opened.resolve(close)
  await started
  expect([recording.state, close.mock.calls.length]).toEqual(['none', 1])
})

test('who speaks for ten minutes has a sample that may be ordered', async () => {
  const { open, hear } = hold()
  const recording = new VoiceRecording()
  await recording.start(
    () => 600,
    () => void recording.finish(),
  )
  // It would lock itself, since nobody touches it.
  expect(isKeptAwake()).toBe(true)
  while (open.size) hear(4096)
  expect(isKeptAwake()).toBe(false)
  await vi.waitFor(() => expect(recording.state).toBe('finished'))
  expect([recording.seconds, lengthFault(recording.seconds, 1)]).toEqual([600, undefined])
})

test.each([
  ['gives nothing', () => {}],
  ['gives silence', (hear: (length: number, sample: number) => void) => hear(1600, 0)],
])(
  'a microphone that somebody else took %s: the recording pauses, and goes on with another one',
  async (_case, go) => {
    const { open, hear } = hold()
    const recording = new VoiceRecording()
    await recording.start(
      () => 119,
      () => {},
    )
    hear(1600)
    for (let passed = 0; passed < 2 * SECOND; passed += 100) {
      go(hear)
      await vi.advanceTimersByTimeAsync(100)
    }
    expect([recording.state, open.size]).toEqual(['paused', 0])
    const before = recording.seconds
    await recording.toggle()
    hear(1600)
    expect([recording.state, recording.seconds > before]).toEqual(['running', true])
    recording.discard()
  },
)

test.each(stories(60))(
  'whatever happens to the phone, no microphone stays open unheard: story %i',
  async story => {
    const pick = dice(story)
    const { open, hear } = hold(300)
    const recording = new VoiceRecording()
    const acts = {
      press: () =>
        recording.isUnderWay
          ? recording.toggle()
          : recording.start(
              () => 5,
              () => void recording.finish(),
            ),
      leave: recording.pause,
      finish: recording.finish,
      discard: recording.discard,
      speak: () => hear(1600 * pick([1, 7, 20])),
      call: () => open.clear(),
    }
    const told: string[] = []
    for (let step = 0; step < 40; step++) {
      const name = pick(Object.keys(acts) as (keyof typeof acts)[])
      told.push(name)
      void acts[name]()
      await vi.advanceTimersByTimeAsync(pick([0, 0, 400, 2000]))
      const { state, seconds } = recording
      expect({ told, isSound: seconds <= 5 && open.size <= Number(state === 'running') }).toEqual({
        told,
        isSound: true,
      })
    }
    await vi.advanceTimersByTimeAsync(2 * SECOND)
    expect(recording.state).toMatch(/^(none|paused|finished)$/)
  },
)

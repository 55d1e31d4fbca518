import { beforeEach, expect, test, vi } from 'vitest'
import { OpusPacer } from './OpusPacer'
import { OpusStartupBuffer } from './OpusStartupBuffer'
import { OutfitVoiceBuffer } from './OutfitVoiceBuffer'
import { packetDurationMs, type VoicePacket } from './opusPacket'

beforeEach(() => void vi.useFakeTimers())

const packet = (duration = 60, size = 100): VoicePacket => ({
  bytes: new Uint8Array(size),
  duration,
  rate: 16000,
})

test.each([
  { name: 'one frame of speech, 60 ms', bytes: [0b01011_0_00], duration: 60 },
  { name: 'two of 20 ms', bytes: [0b01001_0_01], duration: 40 },
  { name: 'three of 20 ms, counted in the second byte', bytes: [0b11111_0_11, 3], duration: 60 },
  { name: 'a short frame of music', bytes: [0b11100_0_00], duration: 2.5 },
  { name: 'more than a packet may hold', bytes: [0b01011_0_11, 3], duration: 0 },
  { name: 'nothing', bytes: [], duration: 0 },
])('a packet tells how long it sounds: $name', ({ bytes, duration }) => {
  expect(packetDurationMs(new Uint8Array(bytes))).toBe(duration)
})

test('the first sound waits for a second packet, but not longer than 20 ms', () => {
  const release = vi.fn()
  const buffer = new OpusStartupBuffer(release)
  buffer.push(packet())
  expect(release).not.toHaveBeenCalled()
  vi.advanceTimersByTime(20)
  expect(release).toHaveBeenCalledTimes(1)
  buffer.push(packet())
  expect(release).toHaveBeenCalledTimes(2)
  buffer.reset()
  buffer.push(packet())
  buffer.push(packet())
  expect(release).toHaveBeenCalledTimes(4)
})

test("Android's player gets 180 ms of voice at once, and the rest as it sounds", () => {
  const release = vi.fn()
  const pacer = new OpusPacer(release)
  for (let count = 0; count < 5; count++) pacer.push(packet())
  expect(release).toHaveBeenCalledTimes(3)
  vi.advanceTimersByTime(60)
  expect(release).toHaveBeenCalledTimes(4)
  vi.advanceTimersByTime(60)
  expect(release).toHaveBeenCalledTimes(5)
  vi.advanceTimersByTime(1000)
  pacer.push(packet(120))
  expect(release).toHaveBeenCalledTimes(6)
})

test.each([
  { name: '180 ms of voice are enough', packets: [60, 60, 60], wait: 0, heard: ['ready'] },
  { name: 'less is enough after 400 ms', packets: [60, 60], wait: 400, heard: ['ready'] },
  { name: 'no voice in 20 s', packets: [], wait: 20_000, heard: ['voice_timeout'] },
  { name: 'voice that comes last of all', packets: [60], before: 19_900, wait: 100, heard: ['ready'] },
  {
    name: 'no picture in 30 s: the voice plays without it',
    packets: [180],
    wait: 30_000,
    heard: ['ready', 'presentation_timeout', 180],
  },
])('a reaction waits for its voice: $name', ({ packets, before = 0, wait, heard }) => {
  const told: unknown[] = []
  const buffer = new OutfitVoiceBuffer(({ duration }) => void told.push(duration))
  buffer.arm({
    token: 1,
    onReady: () => void told.push('ready'),
    onUnavailable: (_token, reason) => void told.push(reason),
  })
  vi.advanceTimersByTime(before)
  for (const duration of packets) expect(buffer.push(packet(duration))).toBe(true)
  vi.advanceTimersByTime(wait)
  expect(told).toEqual(heard)
})

test('the voice of one reaction is never released by another', () => {
  const submit = vi.fn()
  const buffer = new OutfitVoiceBuffer(submit)
  const onUnavailable = vi.fn()
  buffer.arm({ token: 1, onReady: () => {}, onUnavailable })
  buffer.push(packet())
  buffer.arm({ token: 2, onReady: () => {}, onUnavailable })
  buffer.push(packet())
  expect(onUnavailable.mock.calls).toEqual([[1, 'superseded']])
  expect(buffer.cancel(1, true)).toBe(false)
  expect(buffer.cancel(2, true)).toBe(true)
  expect(submit).toHaveBeenCalledTimes(1)
  expect(buffer.push(packet())).toBe(false)
})

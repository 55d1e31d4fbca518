/*
 * Checks `level` with two synthetic sentences that differ only in loudness, comparing their
 * results with each other and with fixed limits.
 */
import { expect, test } from 'vitest'
import { level } from './level'

const RATE = 16_000
const seconds = (count: number) => Math.round(count * RATE)

/** A second of silence, a second of a tone with one sharp click in it, a second of silence. */
function sentence(loudness: number) {
  const sound = new Float32Array(seconds(3))
  for (let i = 0; i < RATE; i++) sound[RATE + i] = loudness * Math.sin(i / 5)
  // The click is 0.24 for the whisper and is capped at 1 for the shout.
  sound[seconds(1.5)] = Math.min(1, loudness * 12)
  return level(sound, RATE)
}
const loudness = (sound: Float32Array) =>
  Math.sqrt(sound.reduce((sum, value) => sum + value * value, 0) / sound.length)

test('a whisper and a shout come out alike, without clipping or long silence', () => {
  const [quiet, loud] = [sentence(0.02), sentence(0.9)]
  expect(loudness(quiet) / loudness(loud)).toBeCloseTo(1, 1)
  for (const sound of [quiet, loud]) {
    expect(Math.max(...sound.map(Math.abs))).toBeLessThan(0.9)
    expect(sound.findIndex(value => Math.abs(value) > 0.01)).toBeLessThan(seconds(0.3))
    // The second of tone and 0.28 seconds of margin remain.
    expect(sound.length).toBeLessThan(seconds(1.5))
  }
})

import { beforeEach, expect, test, vi } from 'vitest'
import type { VoicePacket } from './opusPacket'
import { SentencePlayback } from './SentencePlayback'
import { splitNarration } from './splitNarration'

const PACKET = 60
const PACE = 80

beforeEach(() => void vi.useFakeTimers())

/** A player that takes every packet at once, and a record of which text was shown when. */
function stage(isPlaying?: () => Promise<boolean>) {
  const start = Date.now()
  const shown: { at: number; text: string }[] = []
  const heard: VoicePacket[] = []
  const playback: SentencePlayback = new SentencePlayback({
    display: text => void shown.push({ at: Date.now() - start, text: text ?? 'no subtitle' }),
    submit(packet) {
      heard.push(packet)
      playback.submitted(packet)
    },
    isPlaying,
  })
  let count = 0
  const sound = (milliseconds: number) => {
    for (let sounded = 0; sounded < milliseconds; sounded += PACKET)
      playback.packet(new Uint8Array([count++]), PACKET, 16000)
  }
  return {
    playback,
    heard,
    sound,
    speak(text: string, voice: number, hasNarration = false) {
      playback.startSentence(text, '', 16000, { hasNarration })
      sound(voice)
      playback.endSentence()
    },
    text: () => shown.at(-1)?.text,
    /** When this text, or more of it, was first shown. */
    since: (text: string) => shown.find(it => it.text.startsWith(text))?.at ?? Number.NaN,
  }
}

test('a phone whose clock was put back goes on typing what the role says', async () => {
  const { speak, text, playback } = stage()
  speak('Hi.', 600)
  await vi.advanceTimersByTimeAsync(100)
  vi.setSystemTime(Date.now() - 3_600_000)
  playback.reset()
  speak('Bye.', 600)
  await vi.advanceTimersByTimeAsync(2000)
  expect(text()).toBe('Bye.')
})

test.each([
  { speech: 'slow', text: 'well 🙂', voice: 1200, last: 5 * PACE },
  { speech: 'fast', text: 'one two three four five six seven', voice: 1200, last: 1200 },
])('$speech speech: the first character comes with the first sound, the last with the voice', async row => {
  const { speak, since, playback } = stage()
  speak(row.text, row.voice)
  await vi.advanceTimersByTimeAsync(row.voice + 50)
  expect(since(row.text[0] ?? '')).toBe(0)
  expect(Math.abs(since(row.text) - row.last)).toBeLessThan(20)
  expect(playback.hasPending).toBe(false)
})

test('a voice that comes as it is spoken is caught up with when it ends', async () => {
  const { playback, sound, since } = stage()
  playback.startSentence('twenty-four characters!!', '', 16000)
  for (let at = 0; at < 1200; at += PACKET) {
    sound(PACKET)
    await vi.advanceTimersByTimeAsync(PACKET)
  }
  playback.endSentence()
  await vi.advanceTimersByTimeAsync(100)
  expect(since('twenty-four characters!!')).toBeLessThanOrEqual(1300)
})

test('sentence follows sentence without a gap, and each text waits for its own voice', async () => {
  const { speak, heard, since } = stage()
  speak('Hi.', 600)
  speak('You there?', 600)
  expect(heard).toHaveLength(20)
  await vi.advanceTimersByTimeAsync(1300)
  expect(since('Hi.Y')).toBeGreaterThanOrEqual(600)
  expect(since('Hi.Y')).toBeLessThan(700)
  expect(since('Hi.You there?')).toBeLessThanOrEqual(1300)
})

test('a reply that follows at once waits until the one before has sounded, unless that was stopped', async () => {
  const { playback, speak, since } = stage()
  speak('Hi.', 600)
  playback.reset()
  speak('You there?', 600)
  await vi.advanceTimersByTimeAsync(1000)
  expect(since('Y')).toBeGreaterThanOrEqual(600)
  playback.reset()
  playback.playerStopped()
  speak('Sorry!', 600)
  expect(since('S')).toBe(1000)
})

test('a sentence whose voice doesn’t come is typed after ten seconds, and heard if it comes later', async () => {
  const { playback, speak, sound, heard, since, text } = stage()
  speak('Hi. ', 600)
  playback.startSentence('You there?', '', 16000)
  await vi.advanceTimersByTimeAsync(11_000)
  expect(since('Hi. Y')).toBe(10_600)
  sound(600)
  playback.endSentence()
  await vi.advanceTimersByTimeAsync(700)
  expect(text()).toBe('Hi. You there?')
  expect(heard).toHaveLength(20)
  expect(playback.hasPending).toBe(false)
})

test('what a role does is typed in silence before and after what it says', async () => {
  const { speak, heard, since } = stage()
  speak('(waves) hello (smiles)', 600, true)
  expect(heard).toHaveLength(0)
  await vi.advanceTimersByTimeAsync(3000)
  expect(since('(waves)')).toBe(6 * PACE)
  const voice = since('(waves) ')
  expect(voice - since('(waves)')).toBeLessThanOrEqual(100)
  expect(since('(waves) hello (') - voice).toBeGreaterThanOrEqual(600)
  expect(since('(waves) hello (smiles)')).not.toBeNaN()
})

test('a voice that fits no sentence is heard all the same, in order and without subtitle', async () => {
  const { playback, speak, sound, heard, text } = stage()
  speak('(sighs) hm', 180, true)
  sound(PACKET)
  expect(heard.map(({ bytes }) => bytes[0])).toEqual([0, 1, 2, 3])
  expect(text()).toBe('no subtitle')
  expect(playback.isFallback).toBe(true)
})

test('where the player knows better, the last word waits until it is silent', async () => {
  let isPlaying = true
  const { speak, playback } = stage(async () => isPlaying)
  speak('Hi.', 300)
  await vi.advanceTimersByTimeAsync(1000)
  expect(playback.hasPending).toBe(true)
  isPlaying = false
  await vi.advanceTimersByTimeAsync(100)
  expect(playback.hasPending).toBe(false)
})

test.each([
  ['(waves) hello (smiles)', { leading: '(waves)', voice: ' hello ', trailing: '(smiles)' }],
  ['（挥手）（笑）你好', { leading: '（挥手）（笑）', voice: '你好', trailing: '' }],
  ['(waves) (smiles)', { leading: '(waves) (smiles)', voice: '', trailing: '' }],
  ['hello (to you) there', { leading: '', voice: 'hello (to you) there', trailing: '' }],
  ['(waves hello', { leading: '', voice: '(waves hello', trailing: '' }],
  ['(waves） hello', { leading: '', voice: '(waves） hello', trailing: '' }],
])('%s is split into what is done and what is said', (text, parts) => {
  expect(splitNarration(text)).toEqual(parts)
})

import { expect, test, vi } from 'vitest'
import { MINUTE, SECOND } from '../../../core/time'
import { AudioManager } from '../../../native/media/audio'
import { audioFocus } from '../../../services/audioFocus'
import type { TtsFrame } from '../frames'
import { openChat, passTime } from '../testing/openChat'

// Android, whose player needs the pacer.
vi.mock('../../../native/platform', () => ({
  OS: 'android',
  isAndroid: true,
  isIOS: false,
  systemVersion: 34,
}))

async function listen() {
  const home = await openChat()
  const heard: number[] = []
  vi.spyOn(AudioManager, 'enqueueOpusAudio').mockImplementation((_packet, rate) => void heard.push(rate))
  const { server, chat } = home
  const begin = (more: Partial<TtsFrame> = {}) =>
    server.say({ type: 'tts', state: 'start', chainId: 1, ...more })
  const sentence = (text: string, packets: number, more: Partial<TtsFrame> = {}) => {
    server.say({ type: 'tts', state: 'sentence_start', audioTextType: 'text', text, chainId: 1, ...more })
    server.sound(packets)
    server.say({ type: 'tts', state: 'sentence_end', chainId: 1 })
  }
  begin()
  return { home, server, chat, heard, begin, sentence }
}

test('the player gets the voice as it sounds, and the subtitle keeps up with it', async () => {
  const { home, heard, sentence } = await listen()
  sentence('one two three four five six seven', 20)
  expect(heard).toHaveLength(3)
  await passTime(600)
  expect(heard.length).toBeGreaterThanOrEqual(12)
  expect(heard.length).toBeLessThanOrEqual(14)
  expect(home.screen.shown).toMatch(/^role: one two three f/)
  await passTime(650)
  expect(home.screen.shown).toBe('role: one two three four five six seven')
})

test.each<{ name: string; frame: Partial<TtsFrame>; rates: number[] }>([
  { name: 'as text', frame: { sampleRate: '48000' }, rates: [48000] },
  { name: 'unknown to players', frame: { sampleRate: 44100 }, rates: [16000] },
  { name: 'none', frame: {}, rates: [16000] },
])('the rate of a sentence: $name', async ({ frame, rates }) => {
  const { heard, sentence, begin } = await listen()
  begin({ sampleRate: 48000 })
  sentence('Hi.', 1, frame)
  expect(heard).toEqual(rates)
})

test('what a role does is not spoken when the reply says so', async () => {
  const { home, heard, sentence } = await listen()
  sentence('(waves)', 5, { audioTextType: 'action', bracketAudio: false })
  await passTime(600)
  expect(heard).toEqual([])
  expect(home.screen.shown).toBe('role: (waves)')
})

test.each<{ name: string; frame: Partial<TtsFrame> }>([
  { name: 'another reply', frame: { chainId: 2 } },
  { name: 'another session', frame: { session_id: 'yesterday' } },
])('words of $name are not heard', async ({ frame }) => {
  const { home, sentence, server } = await listen()
  sentence('Hi.', 5)
  server.say({ type: 'tts', state: 'sentence_start', audioTextType: 'text', text: 'Bye.', ...frame })
  await passTime(1000)
  expect(home.screen.shown).toBe('role: Hi.')
})

test('a reply whose voice was dropped in the middle goes on where it was', async () => {
  const { home, sentence, chat } = await listen()
  sentence('Once upon a time ', 20)
  chat.voice.playerWasTaken()
  sentence('there was a lantern.', 5)
  await passTime(2000)
  expect(home.screen.shown).toBe('role: Once upon a time there was a lantern.')
})

test('while a film is heard the role goes on without a voice, and is heard again after it', async () => {
  const { home, heard, sentence } = await listen()
  const silence = vi.spyOn(AudioManager, 'stopAudio')
  sentence('Once upon a time ', 20)
  const endFilm = audioFocus.request()
  expect(silence).toHaveBeenCalledOnce()
  const before = heard.length
  await passTime(1500)
  expect([home.screen.shown, heard.length]).toEqual(['role: Once upon a time ', before])
  endFilm()
  sentence('there was a lantern.', 5)
  await passTime(2000)
  expect(home.screen.shown).toBe('role: Once upon a time there was a lantern.')
  expect(heard).toHaveLength(before + 5)
})

test('a sentence that a sample has silenced isn’t heard from the middle of a word', async () => {
  const { heard, sentence } = await listen()
  sentence('Once upon a time there was a lantern. ', 50)
  await passTime(600)
  const endSample = audioFocus.request()
  const before = heard.length
  await passTime(600)
  endSample()
  await passTime(2400)
  expect(heard).toHaveLength(before)
  sentence('It was green.', 5)
  await passTime(600)
  expect(heard).toHaveLength(before + 5)
})

test('who was interrupted is heard again in the next session, and its text so far stands there', async () => {
  const { home, heard, sentence, begin, server, chat } = await listen()
  sentence('Once upon a time', 20)
  chat.voice.interruptAudioPlayback()
  expect(home.screen.shown).toBe('role: Once upon a time')
  const before = heard.length
  begin()
  sentence('there was', 5)
  await passTime(2000)
  expect(heard).toHaveLength(before)
  server.greet()
  begin()
  sentence('Yes?', 5)
  await passTime(400)
  expect(heard).toHaveLength(before + 5)
  expect(home.screen.shown).toBe('role: Yes?')
})

test.each([
  ['at once', true],
  ['without an end', false],
])('a long answer that was sent %s stays until a minute after its last word', async (_case, isEnded) => {
  const { server, chat, sentence } = await listen()
  await passTime(MINUTE)
  for (let at = 0; at < 10; at++) sentence('Once upon a time there was a lantern. ', 200)
  if (isEnded) server.say({ type: 'reply', state: 'end' })
  await passTime(2 * MINUTE - SECOND)
  expect([chat.isCaptionShown, chat.isSceneFree]).toEqual([false, false])
  await passTime(12 * SECOND)
  expect([chat.isCaptionShown, chat.isSceneFree, chat.ongoingReply.roleSpeaking]).toEqual([
    false,
    true,
    false,
  ])
  await passTime(MINUTE)
  expect(chat.isCaptionShown).toBe(true)
  // Who speaks first can be read, too.
  sentence('Are you asleep?', 5)
  await passTime()
  expect(chat.isCaptionShown).toBe(false)
})

test.each([
  ['a gesture that is never reached', 'Good night. (smiles)'],
  ['nothing', 'Good night. '],
])('a reply that breaks off before %s keeps the phone awake for a moment only', async (_case, text) => {
  const { server, chat } = await listen()
  const sentence = { type: 'tts', state: 'sentence_start', audioTextType: 'text', chainId: 1 } as const
  server.say({ ...sentence, text, bracketAudio: false })
  server.sound(20)
  await passTime(5 * SECOND)
  expect(chat.ongoingReply.roleSpeaking).toBe(true)
  await passTime(15 * SECOND)
  expect([chat.ongoingReply.isOn, chat.ongoingReply.roleSpeaking]).toEqual([false, false])
})

test('nothing opens over her last words before they can be read', async () => {
  const { server, chat, sentence } = await listen()
  sentence('Are you asleep?', 20)
  server.say({ type: 'reply', state: 'end' })
  await passTime(5 * SECOND)
  expect(chat.isSceneFree).toBe(false)
  await passTime(4 * SECOND)
  expect(chat.isSceneFree).toBe(true)
})

test('an answer in gestures alone begins the reaction to a touch at once; the late end of an earlier one doesn’t', async () => {
  const { server, chat, begin, sentence } = await listen()
  const end = () => server.say({ type: 'tts', state: 'stop' }, { type: 'reply', state: 'end' })
  const onReady = vi.fn()
  end()
  chat.voice.armOutfitVoice({ token: 1, onReady, onUnavailable() {} })
  end()
  expect(onReady).not.toHaveBeenCalled()
  begin()
  sentence('(waves)', 0, { audioTextType: 'action', bracketAudio: false })
  end()
  expect(onReady).toHaveBeenCalledOnce()
})

test('a notice that comes while her voice waits for the reaction to a touch takes no word from her', async () => {
  const { home, server, chat, heard, sentence } = await listen()
  chat.voice.armOutfitVoice({ token: 1, onReady() {}, onUnavailable() {} })
  sentence('That tickles!', 5)
  expect(heard).toEqual([])
  const parameters = { data: JSON.stringify({ data: 'Three messages are left.' }) }
  server.say({ type: 'iot', commands: [{ method: 'DeviceToast', parameters }] })
  await passTime(2000)
  expect([home.screen.shown, heard.length]).toEqual(['role: That tickles!', 5])
})

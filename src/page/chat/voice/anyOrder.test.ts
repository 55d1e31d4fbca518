import { expect, test, vi } from 'vitest'
import { dice, stories } from '../../../../sandbox/testing/dice'
import { AudioManager } from '../../../native/media/audio'
import { openChat, passTime } from '../testing/openChat'

test.each(stories(200))(
  'however a server puts a reply, all of it is heard, and can be read in the end: story %i',
  async story => {
    const home = await openChat()
    const { server, chat } = home
    const roll = dice(story)
    let heard = 0
    vi.spyOn(AudioManager, 'enqueueOpusAudio').mockImplementation(() => void heard++)
    let sent = 0
    const sound = (packets: number) => {
      server.sound(packets)
      sent += packets
    }
    const wait = () => passTime(roll([0, 0, 100, 700, 3000]))
    const told: unknown[] = []
    let text = ''
    server.say({ type: 'tts', state: 'start', sampleRate: roll(['16000', 48000, undefined]) })
    for (let sentence = 0; sentence < 3; sentence++) {
      const audioTextType = roll(['text', 'text', 'text', 'action', 'sound'])
      const words = roll([
        'Once upon a time ',
        'there was a lantern. ',
        'there was a lantern. ',
        '',
        undefined,
      ])
      const frame = { audioTextType, text: words, chainId: roll([1, '1', undefined]) }
      if (audioTextType !== 'sound') text += words ?? ''
      server.say({ type: 'tts', state: 'sentence_start', ...frame })
      sound(roll([0, 1, 5, 20]))
      await wait()
      const isEnded = roll([true, true, false])
      if (isEnded) server.say({ type: 'tts', state: 'sentence_end' })
      const late = roll([0, 0, 0, 1])
      sound(late)
      told.push(frame, { isEnded, late })
      await wait()
    }
    if (roll([true, false])) server.say({ type: 'tts', state: 'stop' })
    server.say({ type: 'reply', state: 'end' })
    await passTime(20_000)
    expect([home.screen, heard, chat.ongoingReply.isOn], JSON.stringify(told)).toEqual([
      { shown: text && `role: ${text}` },
      sent,
      false,
    ])
  },
)

test('an answer is read at once though the phone’s recogniser has silenced a long one before it', async () => {
  const home = await openChat()
  const { server, chat } = home
  const sentence = { type: 'tts', state: 'sentence_start', audioTextType: 'text' } as const
  const answer = async (text: string, packets: number) => {
    server.say({ type: 'tts', state: 'start' }, { ...sentence, text })
    server.sound(packets)
    server.say({ type: 'tts', state: 'sentence_end' }, { type: 'reply', state: 'end' })
    await passTime(1000)
  }
  await answer('Once upon a time there was a lantern.', 1000)
  chat.voice.playerWasTaken()
  await answer('Yes?', 5)
  expect(home.screen.shown).toBe('role: Yes?')
})

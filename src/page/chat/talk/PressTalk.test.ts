import { action } from 'mobx'
import { expect, onTestFinished, test, vi } from 'vitest'
import { EventTracker } from '../../../analytics/EventTracker'
import { appEvents } from '../../../core/AppEvents'
import { Scope } from '../../../core/Scope'
import { MINUTE } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { storage } from '../../../native/files/storage'
import { AudioManager } from '../../../native/media/audio'
import { RecordBridge } from '../../../native/media/recorder'
import { nativeToast } from '../../../native/toast'
import { UserCenter } from '../../../services/account/UserCenter'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { WsButtonType } from '../ChatConstants'
import type { IncomingFrame } from '../frames'
import type { OutfitGameplay } from '../interaction/Gameplay'
import { grantedMicrophone } from '../testing/grantedMicrophone'
import { openChat, passTime } from '../testing/openChat'
import { understanding } from '../testing/understanding'
import { engineOf } from './engines'

/** A home whose role is being touched, and a microphone that records while it is open. */
async function touching() {
  const microphone = grantedMicrophone()
  const home = await openChat()
  const { chat, server } = home
  const { talk } = chat
  const told = vi.spyOn(nativeToast, 'show')
  const touch = action(() => {
    chat.gameplay.outfitGameplay = { scope: 'the dress' } as OutfitGameplay
    chat.gameplay.interactionScope = 'the dress'
  })
  touch()
  await passTime()
  return Object.assign(home, {
    talk,
    touch,
    microphone,
    told: () => told.mock.calls.map(([{ message }]) => message),
    async press(button?: WsButtonType) {
      void talk.onPressTalkIn(button)
      await passTime(100)
      microphone.hear()
    },
    listening: () => server.sent('listen').map(({ state }) => state),
  })
}

const ANSWER: IncomingFrame[] = [
  { type: 'tts', state: 'start' },
  { type: 'tts', state: 'sentence_start', audioTextType: 'text', text: 'Hi.' },
]

test('what is said while the button is held goes to the role, in the narrator’s name if it was his', async () => {
  const counted = vi.spyOn(EventTracker, 'customEventWithNode')
  const home = await touching()
  await home.press(WsButtonType.Function)
  expect(home.chat.talk.isPressTalking).toBe(true)
  await home.talk.onPressTalkOut()
  expect(home.server.sent('listen')).toMatchObject([{ state: 'start', button_type: 1 }, { state: 'stop' }])
  expect(home.server.packetsHeard).toBe(1)
  expect([home.screen.thinking, home.microphone.isOpen]).toEqual([true, false])
  expect(counted).toHaveBeenCalledWith('chat_input_send', expect.objectContaining({ button_type: 1 }))
})

type Home = Awaited<ReturnType<typeof touching>>

test.each<[string, aborts: number, (home: Home) => unknown]>([
  ['the finger slides away', 1, ({ talk }) => talk.onPressTalkCancel()],
  ['the user leaves the role', 1, ({ chat }) => chat.gameplay.exitInteraction()],
  ['the connection breaks', 0, ({ server }) => server.drop()],
])('nothing is said, and nobody listens any more, when %s', async (_case, aborts, happens) => {
  const home = await touching()
  await home.press()
  await happens(home)
  await home.talk.onPressTalkOut()
  await passTime()
  expect(home.microphone.isOpen).toBe(false)
  expect(home.talk).toMatchObject({ isPressTalking: false, interactionCaptureStopping: false })
  expect([home.screen.thinking, home.server.sent('abort').length]).toEqual([undefined, aborts])
})

test('who waits for an answer when the line breaks is told so, and whether their words have arrived', async () => {
  const home = await touching()
  await home.press()
  await home.talk.onPressTalkOut()
  home.server.drop()
  expect([home.told(), home.screen.thinking]).toEqual([['网络异常，消息发送失败'], undefined])
  await passTime(2000)
  await home.press()
  await home.talk.onPressTalkOut()
  home.server.say({ type: 'stt', text: 'Good evening' }, { type: 'tts', state: 'start' })
  home.server.drop()
  expect([home.told().slice(1), home.screen.thinking]).toEqual([['回复失败'], undefined])
})

test.each<[string, (home: Home) => unknown]>([
  ['was answered', ({ server }) => server.say(...ANSWER)],
  ['spoke to another role', ({ activate }) => activate(8)],
  ['was not understood', () => passTime(15_000)],
])('whoever %s reads nothing of it when the connection breaks later', async (_case, happens) => {
  const home = await touching()
  await home.press()
  await home.talk.onPressTalkOut()
  await happens(home)
  const before = home.told()
  home.server.drop()
  expect(home.told()).toEqual(before)
})

test('who says something again that the server didn’t understand isn’t cut off in mid-sentence', async () => {
  const home = await touching()
  await home.press()
  await home.talk.onPressTalkOut()
  await passTime(19_000)
  await home.press()
  const before = home.told()
  await passTime(30_000)
  expect([home.microphone.isOpen, home.told()]).toEqual([true, before])
})

test.each<[string, (home: Home) => unknown, string[]]>([
  ['didn’t understand', () => {}, ['没有识别到内容']],
  ['answered without its words', ({ server }) => server.say(...ANSWER), []],
  [
    'took eight seconds',
    async ({ server }) => {
      await passTime(5000)
      server.say({ type: 'stt', text: 'Good evening' }, ...ANSWER)
    },
    [],
  ],
  ['was asked something else since', ({ say }) => say('How are you?'), []],
  [
    'understood and never answered',
    async ({ server }) => {
      server.say({ type: 'stt', text: 'Good evening' })
      await passTime(25_000)
    },
    ['回复失败'],
  ],
  [
    'begins to answer without its words, and takes long',
    async ({ server }) => {
      server.say({ type: 'tts', state: 'start' })
      await passTime(10_000)
      server.say(...ANSWER)
    },
    [],
  ],
  [
    'greets only after they have interrupted her',
    async ({ server, press, talk }) => {
      server.say(...ANSWER)
      server.greets = false
      await press()
      await talk.onPressTalkOut()
      server.greet()
    },
    ['没有识别到内容'],
  ],
  [
    'understood and began an answer without a word',
    async ({ server }) => {
      server.say({ type: 'stt', text: 'Good evening' }, { type: 'tts', state: 'start' })
      await passTime(25_000)
    },
    ['回复失败'],
  ],
  [
    'understood and begins to answer after 28 seconds',
    async ({ server }) => {
      server.say({ type: 'stt', text: 'Good evening' })
      await passTime(28_000)
      server.say(ANSWER[0]!)
      await passTime(4000)
      server.say(ANSWER[1]!)
    },
    [],
  ],
  [
    'understood and refused',
    async ({ server }) => {
      const data = JSON.stringify({ data: 'No more today.' })
      server.say(
        { type: 'stt', text: 'Good evening' },
        { type: 'iot', commands: [{ method: 'DeviceToast', parameters: { data } }] },
      )
      await passTime(25_000)
    },
    ['No more today.'],
  ],
  ['is being spoken to again', ({ press }) => press(), []],
])('who speaks to a server that %s learns whether they were understood', async (_case, happens, told) => {
  const home = await touching()
  await home.press()
  await home.talk.onPressTalkOut()
  await passTime(3000)
  await happens(home)
  await passTime(10_000)
  expect(home.told()).toEqual(told)
})

test('a role who only laughs has answered', async () => {
  const home = await touching()
  await home.press()
  await home.talk.onPressTalkOut()
  home.server.say({ type: 'stt', text: 'You look funny' }, { type: 'tts', state: 'start' })
  home.server.sound(2)
  home.server.say({ type: 'tts', state: 'stop' })
  await passTime(1000)
  expect([home.screen.thinking, home.told()]).toEqual([undefined, []])
})

test('the end of an earlier answer leaves alone what the user has said since', async () => {
  const home = await touching()
  const speak = () => home.press().then(home.talk.onPressTalkOut)
  await speak()
  home.server.say({ type: 'stt', text: 'I have lost my job' }, { type: 'tts', state: 'start' })
  await speak()
  home.server.say({ type: 'tts', state: 'stop' }, { type: 'stt', text: 'And my cat has left me' })
  // She can't be touched: that would take the place of the answer.
  expect([home.screen.thinking, home.talk.isAnswerDue]).toEqual([true, true])
})

test('a role that is still on her way listens once she is there, and the one before hears nothing', async () => {
  const home = await touching()
  const arrive = await home.turnSlowly()
  await home.press()
  expect([home.listening(), home.microphone.isOpen]).toEqual([[], false])
  await arrive()
  expect([home.listening(), home.microphone.isOpen]).toEqual([['start'], true])
})

test('a microphone that doesn’t answer keeps nobody from speaking again', async () => {
  const home = await touching()
  vi.mocked(RecordBridge.stopRecord).mockReturnValueOnce(new Promise(() => {}))
  await home.press()
  void home.talk.onPressTalkOut()
  await passTime(5000)
  expect([home.microphone.isOpen, home.talk.canPress]).toEqual([false, true])
})

test('a microphone that can’t be opened is no reason to speak on: people are told', async () => {
  const home = await touching()
  vi.mocked(RecordBridge.startRecord).mockRejectedValueOnce(new Error('busy'))
  await home.press()
  expect([home.talk.isPressTalking, home.told()]).toEqual([false, ['无法打开麦克风，请重试']])
})

test('who presses before the server has greeted is heard once it has', async () => {
  const home = await touching()
  home.server.greets = false
  home.server.drop()
  await passTime(2000)
  await home.press()
  expect([home.listening(), home.microphone.isOpen]).toEqual([[], false])
  home.server.greet()
  await passTime(100)
  expect([home.server.heard('listen').length, home.microphone.isOpen]).toEqual([1, true])
})

/** A signed-in user, with a delay for every answer about the session. */
async function touchingOnASlowLine() {
  const home = await touching()
  home.chat.gameplay.exitInteraction()
  await passTime()
  vi.spyOn(UserCenter, 'authToken').mockReturnValue(`token ${Math.random()}`)
  const { answers } = home.server
  answers.checkTokenExpired = () => new Scope().pause(1500).then(() => ({ valid: true, expired: false }))
  home.touch()
  return home
}

test('on a slow line the microphone opens at once, also after a while', async () => {
  const home = await touchingOnASlowLine()
  await passTime(2000)
  await home.press()
  expect(home.microphone.isOpen).toBe(true)
  await home.talk.onPressTalkOut()
  await passTime(5 * MINUTE)
  await home.press()
  expect(home.microphone.isOpen).toBe(true)
})

test('who spoke before anybody listened is told to hold the button, and heard when they do', async () => {
  const home = await touchingOnASlowLine()
  await home.press()
  await passTime(600)
  expect(home.microphone.isOpen).toBe(false)
  await home.talk.onPressTalkOut()
  expect(home.told()).toEqual([t('chat.hold_bar.btn.hold_to_speak')])
  await home.press()
  await passTime(1000)
  expect([home.microphone.isOpen, home.listening()]).toEqual([true, ['start']])
})

test('a session that has ended is noticed by whoever speaks', async () => {
  const home = await touchingOnASlowLine()
  await passTime(2000)
  const ended = vi.fn()
  onTestFinished(appEvents.on('need_login', ended))
  home.server.answers.checkTokenExpired = () => ({ valid: false, expired: true })
  await home.press()
  expect(ended).toHaveBeenCalled()
})

test('who has let go reads nothing about a server that never greeted', async () => {
  const home = await touching()
  home.server.greets = false
  home.server.drop()
  await passTime(2000)
  await home.press()
  await home.talk.onPressTalkOut()
  await passTime(10_000)
  expect(home.told()).toEqual([])
  await home.press()
  await passTime(10_000)
  expect(home.told()).toEqual([t('chat.toast.msg_send_network_error')])
})

test('who takes back what they said and speaks anew needn’t wait for the server to greet again', async () => {
  const home = await touching()
  home.server.greets = false
  await home.press()
  await home.talk.onPressTalkCancel()
  await home.press()
  expect(home.microphone.isOpen).toBe(true)
})

test.each<[string, (home: Home) => unknown]>([
  ['lets go', ({ talk }) => talk.onPressTalkOut()],
  ['slides away', ({ talk }) => talk.onPressTalkCancel()],
])('a finger that grazes the button and %s leaves the answer to earlier words alone', async (_case, ends) => {
  const home = await touching()
  await home.press()
  await home.talk.onPressTalkOut()
  home.server.say({ type: 'stt', text: 'I have lost my job' })
  void home.talk.onPressTalkIn()
  await passTime(40)
  await ends(home)
  expect([home.server.sent('abort'), home.told(), home.screen.thinking]).toEqual([[], [], true])
  home.server.say(...ANSWER)
  expect(home.screen.shown).toMatch('role: ')
})

test('who takes back a second sentence doesn’t wait for the answer to the first, which is lost with it', async () => {
  const home = await touching()
  await home.press()
  await home.talk.onPressTalkOut()
  await home.press()
  await home.talk.onPressTalkCancel()
  expect([home.told(), home.screen.thinking]).toEqual([['回复失败'], undefined])
})

test.each<[string, aborts: number, (home: Home) => Promise<unknown>]>([
  ['leaves a text that it still thinks about', 1, ({ say }) => say('How are you?')],
  [
    'goes on with speech that it hasn’t understood yet',
    0,
    ({ press, talk }) => press().then(talk.onPressTalkOut),
  ],
])('a server that is spoken to %s', async (_case, aborts, happens) => {
  const home = await touching()
  await happens(home)
  await home.press()
  expect([home.server.sent('abort').length, home.microphone.isOpen]).toEqual([aborts, true])
})

test.each<[string, (home: Home) => unknown]>([
  ['takes it back', ({ talk }) => talk.onPressTalkCancel()],
  ['says nothing', ({ talk }) => talk.onPressTalkOut()],
])('who speaks over a role that thinks, and %s, can still have her answer', async (_case, ends) => {
  const home = await touching()
  await home.say('How are you?')
  void home.talk.onPressTalkIn()
  await passTime(100)
  await ends(home)
  expect(home.screen).toEqual({ shown: 'you: How are you?', retry: true })
  await home.chat.turn.retrySendText()
  expect(home.server.sent('device_text_retry').at(-1)).toMatchObject({ status_only: false })
})

test('a finger that has left before the microphone opens leaves it closed', async () => {
  const home = await touching()
  const answer = Promise.withResolvers<'granted'>()
  vi.mocked(RecordBridge.checkPermission).mockReturnValue(answer.promise)
  await home.press()
  await home.talk.onPressTalkOut()
  answer.resolve('granted')
  await passTime(100)
  expect([home.microphone.isOpen, home.listening()]).toEqual([false, []])
})

test('a refused microphone is explained, and the way to the settings shown', async () => {
  const home = await touching()
  home.microphone.state = 'refused'
  await home.press()
  expect(home.chat.sharedAlert.isShown).toBe(true)
  expect(home.microphone.isOpen).toBe(false)
})

test('without a recorder in the host nobody is sent to the settings for a permission', async () => {
  const home = await touching()
  vi.spyOn(RecordBridge, 'hasRecordModule', 'get').mockReturnValue(false)
  await home.press()
  expect(home.chat.sharedAlert.isShown).toBe(false)
  expect(home.told()).toEqual(['App版本过低,请升级'])
})

test('a phone that understands sends words, and knows those of the role', async () => {
  const recogniser = understanding(' Good evening ')
  await storage.setItem('tolvi_local_asr_hotwords_7', '["Mia"]')
  await storage.setItem('tolvi_whisper_language', 'ja')
  const home = await touching()
  await home.press(WsButtonType.Conversation)
  await home.talk.onPressTalkOut()
  await passTime()
  expect(recogniser.startRecognition).toHaveBeenCalledWith(
    'ja',
    expect.objectContaining({ initialPrompt: 'Mia' }),
  )
  expect(home.server.sent('device_text')).toMatchObject([{ text: 'Good evening' }])
  expect(home.screen).toEqual({ shown: 'you: Good evening', thinking: true })
})

test.each(['onPressTalkOut', 'onPressTalkCancel'] as const)(
  'who speaks to a role that speaks silences her, and hears the next answer: %s',
  async end => {
    understanding('And you?')
    const home = await touching()
    home.server.say(...ANSWER)
    home.server.sound(10)
    const silenced = vi.spyOn(AudioManager, 'stopAudio')
    const restarted = vi.spyOn(AudioManager, 'resetPlaybackEngine')
    await home.press()
    expect(silenced).toHaveBeenCalled()
    // The recogniser has taken the player.
    await home.talk[end]()
    expect(restarted).toHaveBeenCalled()
  },
)

test.each(['onPressTalkOut', 'onPressTalkCancel'] as const)(
  'a microphone that opens only after the finger was lifted doesn’t stay open: %s',
  async end => {
    const { startRecognition, stopRecognition, cancelRecognition } = understanding('')
    const opening = Promise.withResolvers<void>()
    startRecognition.mockReturnValue(opening.promise)
    const home = await touching()
    await home.press()
    void home.talk[end]()
    await passTime(100)
    const closings = () => [stopRecognition, cancelRecognition].flatMap(({ mock }) => mock.calls).length
    expect([startRecognition.mock.calls.length, closings()]).toEqual([1, 0])
    opening.resolve()
    await passTime()
    expect(closings()).toBe(1)
  },
)

test('who speaks while an answer begins doesn’t hear its second half, but can read it', async () => {
  const recogniser = understanding('And you?')
  recogniser.stopRecognition.mockImplementation(async () => {
    await new Scope().pause(800)
    return { text: 'And you?' }
  })
  const heard = vi.spyOn(AudioManager, 'enqueueOpusAudio')
  const home = await touching()
  await home.say('How are you?')
  await home.press()
  home.server.say(...ANSWER)
  home.server.sound(10)
  void home.talk.onPressTalkOut()
  await passTime(100)
  home.server.sound(10)
  await passTime(600)
  expect([home.screen.shown, heard.mock.calls]).toEqual(['role: Hi.', []])
  await passTime(1000)
  home.server.say(...ANSWER)
  home.server.sound(10)
  expect(heard).toHaveBeenCalled()
})

test('a phone that understands listens while the chat server is away', async () => {
  understanding('I had such a strange dream')
  const home = await touching()
  home.server.hangsUp = true
  home.server.drop()
  await passTime(5000)
  await home.press()
  expect([home.talk.isPressTalking, home.told()]).toEqual([true, []])
  await home.talk.onPressTalkOut()
  expect(home.screen).toEqual({ shown: 'you: I had such a strange dream', retry: true })
})

test('who is offline reads so before they speak, also on a phone that understands', async () => {
  understanding('I had such a strange dream')
  const home = await touchingOnASlowLine()
  await passTime(2000)
  home.server.hangsUp = true
  home.server.drop()
  home.server.answers.checkTokenExpired = () => Promise.reject(new NoAnswer())
  await home.press()
  expect([home.talk.isPressTalking, home.told()]).toEqual([false, ['请求失败，请稍后重试']])
})

test('what somebody says to a phone that understands isn’t lost with the connection', async () => {
  understanding('I had such a strange dream')
  const home = await touching()
  await home.press()
  home.server.drop()
  await passTime(2500)
  await home.talk.onPressTalkOut()
  await passTime(1000)
  expect(home.server.lastWords).toBe('I had such a strange dream')
})

test.each<[string, string | Error | undefined, (home: Home) => void, string[]]>([
  ['nothing was understood', '  ', () => {}, ['没有识别到内容']],
  [
    'it was no fit word',
    'damn',
    ({ server }) => {
      server.answers.checkVisitorContentModeration = () => ({ safe: false })
    },
    ['消息中包含敏感信息，请修改后重试'],
  ],
  ['the recogniser fails', new Error('busy'), () => {}, ['没有识别到内容']],
  ['the recogniser is stuck', undefined, () => {}, ['没有识别到内容']],
  ['the user has left meanwhile', 'hello', ({ talk }) => talk.cancelInteractionRecording(), []],
])('the role hears nothing when %s', async (_case, heard, happens, told) => {
  const recogniser = understanding(heard)
  const home = await touching()
  await home.press()
  happens(home)
  void home.talk.onPressTalkOut()
  await passTime(31_000)
  expect(home.server.sent('device_text')).toEqual([])
  expect(home.told()).toEqual(told)
  expect(
    recogniser.stopRecognition.mock.calls.length + recogniser.cancelRecognition.mock.calls.length,
  ).toBeGreaterThan(0)
  expect(home.chat.sendEntry.isCheckingContentModeration).toBe(false)
  expect(home.talk.interactionCaptureStopping).toBe(false)
})

test('the recogniser for Chinese fetches its model first', async () => {
  const recogniser = understanding('')
  recogniser.checkCapability.mockResolvedValueOnce({ supported: true, modelReady: false })
  expect(await engineOf(false)!.load()).toBe(true)
  expect(recogniser.prepareRecognition).toHaveBeenCalledOnce()
})

test('who speaks before the phone’s own recogniser is ready reads so at once, and can speak again', async () => {
  const recogniser = understanding('Good evening')
  const loading = Promise.withResolvers<{ ready: boolean }>()
  recogniser.prepareRecognition.mockReturnValue(loading.promise)
  const home = await touching()
  await home.press()
  await home.talk.onPressTalkOut()
  expect([home.told(), home.talk.canPress]).toEqual([['没有识别到内容'], true])
  await home.press()
  loading.resolve({ ready: true })
  await passTime()
  expect(recogniser.startRecognition).toHaveBeenCalledOnce()
  await home.talk.onPressTalkOut()
  expect(home.server.lastWords).toBe('Good evening')
})

test.each<[string, () => Promise<{ ready: boolean }>]>([
  ['isn’t ready', async () => ({ ready: false })],
  ['can’t be loaded', async () => Promise.reject(new Error('no memory'))],
])('people are told at the start when the model for many languages %s', async (_case, prepare) => {
  understanding().prepareRecognition.mockImplementation(prepare)
  const told = vi.spyOn(nativeToast, 'show')
  await openChat()
  expect(told.mock.calls).toMatchObject([[{ message: t('chat.toast.stt_model_not_ready') }]])
})

test('the press that asks for the microphone records nothing, and says that one can speak now', async () => {
  const home = await touching()
  home.microphone.state = 'undecided'
  vi.spyOn(RecordBridge, 'requestPermission').mockImplementation(async () => {
    home.microphone.state = 'granted'
    return true
  })
  await home.press()
  await home.talk.onPressTalkOut()
  expect([home.told(), home.listening()]).toEqual([[t('chat.hold_bar.btn.hold_to_speak')], []])
  await home.press()
  expect(home.microphone.isOpen).toBe(true)
  await home.talk.onPressTalkCancel()
})

import { expect, test, vi } from 'vitest'
import { ProductAnalytics } from '../../../analytics/ProductAnalytics'
import { appEvents } from '../../../core/AppEvents'
import type { DeviceTextStatusFrame, IncomingFrame, TextState } from '../frames'
import { choosePhoto } from '../testing/choosePhoto'
import type { FakeServer } from '../testing/FakeServer'
import { openChat, passTime } from '../testing/openChat'

type Home = Awaited<ReturnType<typeof openChat>>

/** Sends the server's state of the newest message. */
function status(
  { server }: { server: FakeServer },
  state: TextState,
  text?: string,
  more: Partial<DeviceTextStatusFrame> = {},
) {
  const { client_message_id, client_attempt } = lastMessage(server)
  const frame: DeviceTextStatusFrame = {
    type: 'device_text_status',
    client_message_id,
    client_attempt,
    state,
    ...more,
  }
  server.say(text === undefined ? frame : { ...frame, text })
}

const lastMessage = (server: FakeServer) => {
  const sent = [...server.sent('device_text'), ...server.sent('device_text_retry')]
  return sent.reduce((last, frame) => (frame.client_attempt >= last.client_attempt ? frame : last))
}

/** The role says a sentence of 600 ms. */
function speak({ server }: Home, text: string, chainId = 1) {
  server.say(
    { type: 'tts', state: 'start', chainId },
    { type: 'tts', state: 'sentence_start', audioTextType: 'text', text, chainId },
  )
  server.sound(10)
  server.say({ type: 'tts', state: 'sentence_end', chainId })
}

function fallSilent({ server }: Home, chainId = 1) {
  server.say({ type: 'tts', state: 'stop', chainId }, { type: 'reply', state: 'end', chainId })
}

test('a message is heard, and answered in words that follow the voice', async () => {
  const home = await openChat()
  const { server } = home
  await home.say(' hello ')
  expect(home.screen).toEqual({ shown: 'you: hello', thinking: true })
  expect(server.sent('listen').at(-1)).toMatchObject({ state: 'start', button_type: 2 })
  expect(server.sent('device_text')).toMatchObject([{ text: 'hello', client_attempt: 1 }])
  server.say({ type: 'emoji', emoji: 'happy' })
  expect(server.sent('wait_callback')).toHaveLength(1)
  speak(home, 'Hi there.')
  expect(home.screen.shown).toMatch(/^role: H?$/)
  await passTime(300)
  expect(home.screen.shown).toMatch(/^role: Hi/)
  fallSilent(home)
  await passTime(700)
  expect(home.screen).toEqual({ shown: 'role: Hi there.' })
  expect(server.sent('device_text_retry')).toEqual([])
})

/** Each step of a message, from the tap on "send" to the first word of the answer. */
const STEPS: [name: string, go: (home: Home) => void][] = [
  ['the server greeted', () => {}],
  ['the message went out', () => {}],
  ['the server was at work', home => status(home, 'processing')],
  ['the server began to answer', home => status(home, 'started')],
  ['the answer was announced', ({ server }) => server.say({ type: 'tts', state: 'start', chainId: 1 })],
]

test.each(STEPS.map(([name], at) => ({ name, at })))(
  'the connection drops after $name: the message stays with a retry, and is answered once',
  async ({ at }) => {
    const home = await openChat()
    const { server, chat } = home
    if (at === 0) server.drop()
    await home.say('hello')
    for (const [, go] of STEPS.slice(0, at + 1)) go(home)
    server.drop()
    expect(home.screen).toEqual({ shown: 'you: hello', retry: true })

    await chat.turn.retrySendText()
    expect(home.screen).toEqual({ shown: 'you: hello', retry: true })
    await passTime(2000)
    chat.turn.retrySendText()
    await passTime()
    expect(home.screen).toEqual({ shown: 'you: hello', thinking: true })
    const [first, ...others] = server.sent('device_text')
    const again = at === 0 ? first : server.sent('device_text_retry').at(-1)
    expect(again).toMatchObject({ text: 'hello', client_attempt: 2 })
    expect(again?.client_message_id).toBe(first?.client_message_id)
    expect(others).toEqual([])
    speak(home, 'Hi.')
    fallSilent(home)
    await passTime(1000)
    expect(home.screen).toEqual({ shown: 'role: Hi.' })
  },
)

test('words that nobody wants any more before they go out leave no retry', async () => {
  const home = await openChat()
  let isWanted = true
  void home.chat.turn.sendDeviceText('hello', { canSend: () => isWanted })
  isWanted = false
  await passTime()
  expect([home.screen, home.server.sent('device_text')]).toEqual([{ shown: '' }, []])
})

test('the connection drops while the role speaks: what it has said stands there, and nothing is sent again', async () => {
  const home = await openChat()
  await home.say('hello')
  speak(home, 'Once upon a time there was a lantern.')
  await passTime(200)
  home.server.drop()
  expect(home.screen).toEqual({ shown: 'role: Once upon a time there was a lantern.' })
  await passTime(40_000)
  expect(home.screen).toEqual({ shown: 'role: Once upon a time there was a lantern.' })
  expect(home.server.sent('device_text')).toHaveLength(1)
})

test('who goes on after an answer broke off doesn’t find the old text in the input: the server has heard it', async () => {
  const home = await openChat()
  await home.say('hello')
  status(home, 'started')
  home.server.drop()
  await passTime(2000)
  await home.say('hi')
  expect(home.screen).toEqual({ shown: 'you: hi', thinking: true })
})

test.each<{ state: TextState; text?: string; screen: object }>([
  { state: 'failed', screen: { shown: 'you: hello', retry: true } },
  { state: 'rejected', screen: { shown: 'you: hello', retry: true } },
  { state: 'unavailable', screen: { shown: 'you: hello', retry: true } },
  { state: 'succeeded', screen: { shown: 'you: hello', retry: true } },
  { state: 'succeeded', text: 'Hi.', screen: { shown: 'role: Hi.' } },
  { state: 'missing', screen: { shown: '', input: 'hello' } },
  { state: 'denied', screen: { shown: '', input: 'hello' } },
])('the server says "$state" $text: the message is in one place', async ({ state, text, screen }) => {
  const home = await openChat()
  await home.say('hello')
  status(home, state, text)
  expect(home.screen).toEqual(screen)
})

/** The server shows a notice instead of answering. */
const notify = ({ server }: Home, notice = 'No more messages today.') => {
  const data = JSON.stringify({ data: notice })
  server.say({ type: 'iot', commands: [{ method: 'DeviceToast', parameters: { data } }] })
}

test.each([
  { name: 'that the server refuses in words of its own is in the input', forgets: true, input: 'hello' },
  { name: 'beside which the server only tells something stays said', forgets: false, input: '' },
])('a message $name', async ({ forgets, input }) => {
  const home = await openChat()
  await home.say('hello')
  home.server.forgets = forgets
  notify(home)
  await passTime(10_000)
  expect(home.screen).toEqual(input ? { shown: '', input } : { shown: 'you: hello' })
})

test.each([
  { name: 'without it', forgets: true, draft: '', input: 'hello' },
  { name: 'without it, while the user writes', forgets: true, draft: 'and', input: 'hello\nand' },
  { name: 'in answer to it', forgets: false, draft: '', input: '' },
])('a message gets lost with the connection, and the role then speaks $name', async one => {
  const home = await openChat()
  await home.say('hello')
  home.server.drop()
  await passTime(2000)
  home.chat.composer.setInputText(one.draft)
  home.server.forgets = one.forgets
  speak(home, 'Good morning.')
  fallSilent(home)
  await passTime(10_000)
  expect(home.screen).toEqual({ shown: 'role: Good morning.', ...(one.input && { input: one.input }) })
})

test.each([
  { name: 'a text', hasPhoto: false },
  { name: 'a photo', hasPhoto: true },
])('$name that is answered after more than half a minute doesn’t come back into the input', async one => {
  const home = await openChat()
  if (one.hasPhoto) await choosePhoto(home.chat, home.server)
  await home.say('hello')
  await passTime(31_000)
  // Nobody who asks would hear of it.
  if (one.hasPhoto) home.server.forgets = true
  else home.server.greets = false
  speak(home, 'Hi.')
  fallSilent(home)
  await passTime(10_000)
  expect([home.screen, home.chat.photoTurn.selectedChatPhoto]).toEqual([{ shown: 'role: Hi.' }, null])
})

test('a message that the server lost stays with a retry when the input is in use, and is then said anew', async () => {
  const home = await openChat()
  await home.say('hello')
  home.chat.composer.setInputText('and')
  status(home, 'missing')
  expect(home.screen).toEqual({ shown: 'you: hello', retry: true, input: 'and' })
  home.chat.turn.retrySendText()
  await passTime()
  expect(home.server.sent('device_text')).toMatchObject([{ client_attempt: 1 }, { client_attempt: 2 }])
})

test('while the server works it is asked every two seconds; after thirty the message has failed', async () => {
  const home = await openChat()
  await home.say('hello')
  status(home, 'processing')
  status(home, 'processing')
  await passTime(6100)
  expect(home.server.sent('device_text_retry')).toHaveLength(3)
  expect(home.server.sent('device_text_retry')[0]).toMatchObject({ status_only: true, client_attempt: 1 })
  status(home, 'started')
  await passTime(20_000)
  expect(home.server.sent('device_text_retry')).toHaveLength(3)
  expect(home.screen).toEqual({ shown: 'you: hello', thinking: true })
  await passTime(4000)
  expect(home.screen).toEqual({ shown: 'you: hello', retry: true })
})

test.each([
  { name: 'is spoken again', isSpoken: true },
  { name: 'is shown if nobody speaks', isSpoken: false },
])('an answer that the server had kept $name', async ({ isSpoken }) => {
  const home = await openChat()
  await home.say('hello')
  status(home, 'failed')
  home.chat.turn.retrySendText()
  await passTime()
  status(home, 'succeeded', 'Hi.')
  expect(home.server.sent('device_text_retry').at(-1)).toMatchObject({
    status_only: true,
    replay_audio: true,
  })
  expect(home.screen).toEqual({ shown: 'you: hello', thinking: true })
  if (isSpoken) {
    speak(home, 'Hi.')
    fallSilent(home)
  }
  await passTime(30_000)
  expect(home.screen).toEqual({ shown: 'role: Hi.' })
  expect(home.chat.round.messageFromCache).toBe(!isSpoken)
})

test('an answer that was given in an earlier session is shown at once', async () => {
  const home = await openChat()
  await home.say('hello')
  home.server.drop()
  await passTime(2000)
  home.chat.turn.retrySendText()
  await passTime()
  status(home, 'succeeded', 'Hi.', { session_id: 'session-1' })
  expect(home.screen).toEqual({ shown: 'role: Hi.' })
})

test('a message interrupts the role, and waits for a new session', async () => {
  const home = await openChat()
  const { server } = home
  await home.say('hello')
  speak(home, 'Once upon a time')
  server.greets = false
  await home.say('stop')
  expect(home.screen).toEqual({ shown: 'you: stop', thinking: true })
  expect(server.sent('abort')).toHaveLength(1)
  // The rest of the interrupted reply.
  server.say({ type: 'tts', state: 'sentence_start', audioTextType: 'text', text: 'there was', chainId: 1 })
  server.sound(3)
  // A late "hello" of the session that ends.
  server.say({ type: 'hello', session_id: server.session })
  await passTime()
  expect(home.screen.shown).toBe('you: stop')
  expect(server.sent('device_text')).toHaveLength(1)
  server.greet()
  await passTime()
  expect(server.sent('device_text').at(-1)).toMatchObject({ text: 'stop', session_id: server.session })
})

/** Reconnects; the server sends no "hello" yet. */
async function reconnectInSilence({ server }: Home) {
  server.greets = false
  server.drop()
  await passTime(2000)
}

test.each<{ moment: string; go(home: Home): Promise<void>; screen: object; heard: string[] }>([
  {
    moment: 'before the server greets: it waits',
    async go(home) {
      await reconnectInSilence(home)
      await home.say('hello')
      home.server.greet()
    },
    screen: { shown: 'you: hello', thinking: true },
    heard: ['hello'],
  },
  {
    moment: 'to a server that begins no new session: it stays with a retry',
    async go(home) {
      await home.say('hello')
      speak(home, 'Once upon a time')
      home.server.greets = false
      await home.say('stop')
      await passTime(5000)
    },
    screen: { shown: 'you: stop', retry: true },
    heard: ['hello'],
  },
  {
    moment: 'to a server that has missed that the role shall be quiet: the retry says it again',
    async go(home) {
      await home.say('hello')
      speak(home, 'Once upon a time')
      home.server.greets = false
      await home.say('stop')
      await passTime(100)
      home.server.sound()
      await passTime(4900)
      home.server.greets = true
      home.chat.turn.retrySendText()
    },
    screen: { shown: 'you: stop', thinking: true },
    heard: ['hello', 'stop'],
  },
  {
    moment: 'while the one before waits: it stays in the input',
    async go(home) {
      await reconnectInSilence(home)
      await home.say('hello')
      await home.say('are you there?')
      home.server.greet()
    },
    screen: { shown: 'you: hello', thinking: true, input: 'are you there?' },
    heard: ['hello'],
  },
  {
    moment: 'after one that failed: that one comes back into the input',
    async go(home) {
      await home.say('hello')
      status(home, 'failed')
      await home.say('anybody there?')
    },
    screen: { shown: 'you: anybody there?', thinking: true, input: 'hello' },
    heard: ['hello', 'anybody there?'],
  },
  {
    moment: 'after one for which the server has no time: that one comes back into the input',
    async go(home: Home) {
      await home.say('hello')
      status(home, 'unavailable')
      await home.say('anybody there?')
    },
    screen: { shown: 'you: anybody there?', thinking: true, input: 'hello' },
    heard: ['hello', 'anybody there?'],
  },
  ...(['processing', undefined] as const).map(state => ({
    moment: `after one of which the server said ${state ?? 'nothing'}, and which it has: that one is said`,
    async go(home: Home) {
      await home.say('hello')
      if (state) status(home, state)
      await home.say('anybody there?')
      await passTime(10_000)
    },
    screen: { shown: 'you: anybody there?', thinking: true },
    heard: ['hello', 'anybody there?'],
  })),
  {
    moment: 'after one that got lost on the server’s side: that one comes back into the input',
    async go(home: Home) {
      await home.say('hello')
      home.server.forgets = true
      await home.say('anybody there?')
    },
    screen: { shown: 'you: anybody there?', thinking: true, input: 'hello' },
    heard: ['hello', 'anybody there?'],
  },
  {
    moment: 'after one of which the server can’t tell yet whether it has it, and has: that one is said',
    async go(home) {
      await home.say('hello')
      home.server.greets = false
      await home.say('anybody there?')
      home.server.greet()
      await passTime()
      status(home, 'unavailable')
      home.server.greets = true
      await passTime(10_000)
    },
    screen: { shown: 'you: anybody there?', thinking: true },
    heard: ['hello', 'anybody there?'],
  },
  {
    moment: 'over a line that is dead: both are kept',
    async go(home) {
      await passTime(100)
      home.server.freezeConnection()
      await home.say('hello')
      await home.say('anybody there?')
      await passTime(5000)
    },
    screen: { shown: 'you: anybody there?', retry: true, input: 'hello' },
    heard: [],
  },
  {
    moment: 'after one that the server has taken: that one is said',
    async go(home) {
      await home.say('hello')
      status(home, 'started')
      await home.say('anybody there?')
    },
    screen: { shown: 'you: anybody there?', thinking: true },
    heard: ['hello', 'anybody there?'],
  },
  {
    moment: 'by a tap on a suggestion, after one that failed: that one comes back to the draft',
    async go(home) {
      await home.say('hello')
      status(home, 'failed')
      home.chat.composer.setInputText('and')
      await home.chat.sendEntry.onSendSuggestion('anybody there?')
    },
    screen: { shown: 'you: anybody there?', thinking: true, input: 'hello\nand' },
    heard: ['hello', 'anybody there?'],
  },
  {
    moment: 'after the connection broke under one that the server has: that one is said',
    async go(home) {
      await home.say('hello')
      home.server.drop()
      await passTime(5000)
      await home.say('anybody there?')
    },
    screen: { shown: 'you: anybody there?', thinking: true },
    heard: ['hello', 'anybody there?'],
  },
  {
    moment: 'at once after the connection broke under one that the server has: that one is said',
    async go(home) {
      await home.say('hello')
      home.server.drop()
      await home.say('anybody there?')
      await passTime(10_000)
    },
    screen: { shown: 'you: anybody there?', retry: true },
    heard: ['hello'],
  },
  ...[false, true].map(forgets => ({
    moment: `while the server is away for some seconds and ${forgets ? 'has lost' : 'works on'} the one before`,
    async go(home: Home) {
      await home.say('hello')
      status(home, 'processing')
      home.server.hangsUp = true
      home.server.drop()
      await home.say('anybody there?')
      await passTime(10_000)
      expect(home.screen.input).toBeUndefined()
      home.server.forgets = forgets
      home.server.hangsUp = false
      await passTime(10_000)
    },
    screen: { shown: 'you: anybody there?', retry: true, ...(forgets && { input: 'hello' }) },
    heard: ['hello'],
  })),
  {
    moment: 'while one that the server has is tried again: that one is said',
    async go(home) {
      await home.say('hello')
      await reconnectInSilence(home)
      home.chat.turn.retrySendText()
      await home.say('anybody there?')
      home.server.greet()
    },
    screen: { shown: 'you: anybody there?', thinking: true },
    heard: ['hello', 'anybody there?'],
  },
  {
    moment: 'before a server greets that has the one before, and tells nothing until then: that one is said',
    async go(home) {
      await home.say('hello')
      await reconnectInSilence(home)
      await home.say('anybody there?')
      if (home.server.heard('device_text_retry').length) status(home, 'rejected')
      home.server.greet()
    },
    screen: { shown: 'you: anybody there?', thinking: true },
    heard: ['hello', 'anybody there?'],
  },
  {
    moment: 'after one that was denied: the server needs no new session',
    async go(home) {
      await home.say('hello')
      status(home, 'denied')
      home.server.greets = false
      await home.say('sorry')
    },
    screen: { shown: 'you: sorry', thinking: true },
    heard: ['hello', 'sorry'],
  },
  {
    moment: 'without a connection, and the role speaks of something else: it comes back into the input',
    async go(home) {
      home.server.drop()
      await home.say('hello')
      await passTime(2000)
      speak(home, 'Hi.')
      await passTime(700)
    },
    screen: { shown: 'role: Hi.', input: 'hello' },
    heard: [],
  },
  {
    moment:
      'to a server that won’t answer it, and the role speaks of something else: it comes back into the input',
    async go(home) {
      await home.say('hello')
      status(home, 'failed')
      speak(home, 'Hi.')
      await passTime(700)
    },
    screen: { shown: 'role: Hi.', input: 'hello' },
    heard: ['hello'],
  },
  ...[
    { name: 'the server refuses it', happens: (home: Home) => status(home, 'rejected'), input: 'hello' },
    ...['No more messages today.', '钻石余额不足'].map(notice => ({
      name: `the server refuses it with “${notice}”`,
      happens(home: Home) {
        home.server.forgets = true
        notify(home, notice)
      },
      input: 'hello',
    })),
    {
      name: 'the line goes before it arrives',
      happens({ server }: Home) {
        server.forgets = true
        server.drop()
      },
      input: 'hello',
    },
    { name: 'the server tells nothing about it', happens() {} },
  ].map(({ name, happens, input }) => ({
    moment: `while the role begins to speak, and ${name}`,
    async go(home: Home) {
      await home.say('hello')
      speak(home, 'Hi.')
      await passTime(1000)
      happens(home)
      fallSilent(home)
      await passTime(10_000)
    },
    screen: { shown: 'role: Hi.', ...(input && { input }) },
    heard: ['hello'],
  })),
  {
    moment: 'without a connection, and another role comes: it takes the place of the draft',
    async go(home) {
      home.server.drop()
      await home.say('hello')
      await passTime(2000)
      home.chat.composer.setInputText('and')
      await home.activate(8)
    },
    screen: { shown: '', input: 'hello' },
    heard: [],
  },
  {
    moment: 'before a look at another app: its answer is still awaited',
    async go(home) {
      await home.say('hello')
      appEvents.emit('APP_STATE_CHANGE', 'active')
    },
    screen: { shown: 'you: hello', thinking: true },
    heard: ['hello'],
  },
  {
    moment: 'before the phone falls asleep for a minute: it stays with a retry',
    async go(home) {
      await home.say('hello')
      vi.setSystemTime(Date.now() + 60_000)
      appEvents.emit('APP_STATE_CHANGE', 'active')
    },
    screen: { shown: 'you: hello', retry: true },
    heard: ['hello'],
  },
])('a text is sent $moment', async ({ go, screen, heard }) => {
  const home = await openChat()
  await go(home)
  await passTime()
  expect(home.screen).toEqual(screen)
  expect(home.server.sent('device_text').map(({ text }) => text)).toEqual(heard)
})

test.each<[string, IncomingFrame]>([
  ['speak by herself', { type: 'tts', state: 'start' }],
  ['smile', { type: 'emoji', emoji: 'happy' }],
])(
  'who writes while the role begins to %s breaks in: the server hears nothing else',
  async (_case, frame) => {
    const home = await openChat()
    home.server.say(frame)
    await home.say('hello')
    expect(home.server.sent('abort')).toHaveLength(1)
    expect(home.server.sent('device_text')).toMatchObject([{ session_id: home.server.session }])
  },
)

test('who writes some time after the role has smiled needn’t break in', async () => {
  const home = await openChat()
  home.server.say({ type: 'emoji', emoji: 'happy' })
  await passTime(6000)
  await home.say('hello')
  expect(home.server.sent('abort')).toEqual([])
})

test('a retry that never gets out is still a question about the message, not a new one', async () => {
  const home = await openChat()
  await home.say('hello')
  await reconnectInSilence(home)
  home.chat.turn.retrySendText()
  await passTime(5000)
  expect(home.screen).toEqual({ shown: 'you: hello', retry: true })
  home.server.greet()
  home.chat.turn.retrySendText()
  await passTime()
  expect(home.server.sent('device_text')).toHaveLength(1)
  expect(home.server.sent('device_text_retry')).toMatchObject([{ client_attempt: 3, status_only: false }])
})

test('a message that never gets out because another one takes its place counts as an error', async () => {
  const counted = vi.spyOn(ProductAnalytics, 'track')
  const home = await openChat()
  await home.say('hello')
  await reconnectInSilence(home)
  home.chat.turn.retrySendText()
  await home.say('anybody there?')
  expect(counted.mock.calls.filter(([name]) => name === 'chat_error')).toHaveLength(1)
})

test('roles that follow each other quickly begin one new session, which hears the next message', async () => {
  const home = await openChat()
  const { server } = home
  await home.say('hello')
  server.greets = false
  await home.activate(8)
  await home.activate(7)
  await home.say('hi')
  server.greet()
  await passTime()
  expect(server.sent('abort')).toHaveLength(1)
  expect(server.sent('device_text').at(-1)).toMatchObject({ text: 'hi', session_id: server.session })
})

test.each([
  { moment: 'speaks', go: (home: Home) => speak(home, 'Once upon a time') },
  { moment: 'is about to answer', go: (home: Home) => status(home, 'started') },
])('the user turns to another role while one $moment: only the other is heard', async ({ go }) => {
  const home = await openChat()
  const { server, chat } = home
  await home.say('hello')
  go(home)
  await passTime(200)
  const max = chat.model.roleList.find(role => role.roleId === 8)
  server.answers.activateForGuest = () => ({})
  chat.roles.switching.onRoleSelected(max ?? { roleId: 8 })
  await passTime()
  await home.activate(8)
  expect(server.sent('abort')).toHaveLength(1)
  server.say({
    type: 'tts',
    state: 'sentence_start',
    audioTextType: 'text',
    text: 'there was',
    session_id: 'session-1',
  })
  expect(home.screen).toEqual({ shown: '' })
  await home.say('hi')
  speak(home, 'Max here.', 2)
  await passTime(1000)
  expect(home.screen).toEqual({ shown: 'role: Max here.' })
  expect(chat.senderName).toBe('Max')
})

import { expect, test, vi } from 'vitest'
import { dice, randomOf, stories } from '../../../../sandbox/testing/dice'
import { appEvents } from '../../../core/AppEvents'
import { LoginCoordinator } from '../../../services/account/LoginCoordinator'
import { UserCenter } from '../../../services/account/UserCenter'
import { TEXT_STATES, type TextState } from '../frames'
import { openChat, passTime } from '../testing/openChat'
import { ACCOUNT } from '../testing/SilentServer'

type Home = Awaited<ReturnType<typeof openChat>>

const newText = () => `text ${Math.random()}`

/** Sends what stands in the input, or else something new. */
async function write(home: Home, said: string[]) {
  const text = home.chat.composer.inputText.trim() || newText()
  if (!said.some(one => text.includes(one))) said.push(text)
  await home.say(text)
}

/** The finger has hit "send" in mid-sentence. */
async function writeOn(home: Home, said: string[]) {
  const { composer } = home.chat
  const sending = write(home, said)
  composer.setInputText(`${composer.inputText} and ${newText()}`)
  await sending
}

async function signInOrOut({ chat }: Home) {
  if (UserCenter.isLogin()) appEvents.emit('need_login')
  else void chat.login.onLoginSuccess({ token: `${Math.random()}`, userId: ACCOUNT })
  await passTime()
}

function answerStatus({ server }: Home, state: TextState) {
  const message = [...server.sent('device_text'), ...server.sent('device_text_retry')].at(-1)
  if (!message) return
  const { client_message_id, client_attempt } = message
  server.say({ type: 'device_text_status', client_message_id, client_attempt, state, text: 'Saved.' })
}

const sentence = { type: 'tts', state: 'sentence_start', audioTextType: 'text', text: 'Hi.' } as const

/** What happens to people who write to a role. */
const EVENTS: Record<string, (home: Home, said: string[], roll: ReturnType<typeof dice>) => unknown> = {
  write,
  'write again': write,
  'write, and go on before it is sent': writeOn,
  'type on': ({ chat }) => chat.composer.setInputText(`${chat.composer.inputText} and ${newText()}`),
  'begin to write': ({ chat }) => chat.composer.setInputText(chat.composer.inputText || newText()),
  'tap a suggestion': ({ chat }) => void chat.sendEntry.onSendSuggestion(`suggested ${newText()}`),
  retry: ({ chat }) => void chat.turn.retrySendText(),
  'another role comes': (home, _said, roll) => home.activate(roll([7, 8])),
  'sign in, or the session is over': signInOrOut,
  'the connection drops': ({ server }) => server.drop(),
  'the server falls silent, or wakes': ({ server }) => {
    server.greets = !server.greets
  },
  'the server greets': ({ server }) => server.greet(),
  'the server tells how it stands': (home, _said, roll) => answerStatus(home, roll(TEXT_STATES)),
  'the role begins': ({ server }) => server.say({ type: 'tts', state: 'start' }),
  'the role says something': ({ server }) => server.say(sentence),
  'the role ends': ({ server }) =>
    server.say({ type: 'tts', state: 'stop' }, { type: 'reply', state: 'end' }),
  'a moment passes': () => passTime(2500),
  'half a minute passes': () => passTime(31_000),
  'the phone sleeps': () => {
    vi.setSystemTime(Date.now() + 60_000)
    appEvents.emit('APP_STATE_CHANGE', 'active')
  },
}

/** Where a text can be found: nowhere is too little, and the input and a retry are too much. */
function placesOf(text: string, { chat, server }: Home) {
  const { inputText } = chat.composer
  const { messageText, isUserRound } = chat.round
  const { sendFailed } = chat.turn
  const places = {
    input: inputText.includes(text),
    // The role may have spoken of something else over a text that failed.
    screen: isUserRound ? messageText.includes(text) : sendFailed,
    server: server.sent('device_text').some(frame => frame.text.includes(text)),
  }
  return Object.entries(places)
    .filter(([, isThere]) => isThere)
    .map(([place]) => place)
}

LoginCoordinator.initialize(() => {})

test.each(stories(200))('whatever happens, no text is lost: story %i', async story => {
  vi.spyOn(Math, 'random').mockImplementation(randomOf(story))
  const home = await openChat()
  const { chat, server } = home
  const roll = dice(story)
  const said: string[] = []
  const told: string[] = []
  for (let event = 0; event < 15; event++) {
    const name = roll(Object.keys(EVENTS))
    told.push(name)
    await EVENTS[name]!(home, said, roll)
    await passTime()
    for (const text of said) {
      const places = placesOf(text, home)
      expect(places, told.join(', ')).not.toEqual([])
      if (chat.round.isUserRound) expect(places, told.join(', ')).not.toEqual(['input', 'screen'])
    }
    expect(chat.composer.inputText, told.join(', ')).not.toContain('suggested')
  }
  server.greets = true
  server.greet()
  await passTime(40_000)
  expect(chat.thinking.isAiThinking, told.join(', ')).toBe(false)
  expect(chat.suggestions.waitingForReplySuggestion, told.join(', ')).toBe(false)
  await home.say('Are you there?')
  expect(server.sent('device_text').at(-1)?.text, told.join(', ')).toBe('Are you there?')
  if (UserCenter.isLogin()) UserCenter.logout()
})

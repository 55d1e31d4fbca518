import { expect, test, vi } from 'vitest'
import { dice, randomOf, stories } from '../../../../sandbox/testing/dice'
import { appEvents } from '../../../core/AppEvents'
import { Scope } from '../../../core/Scope'
import { LoginCoordinator } from '../../../services/account/LoginCoordinator'
import { UserCenter } from '../../../services/account/UserCenter'
import { type IncomingFrame, TEXT_STATES, type TextState } from '../frames'
import { choosePhoto } from '../testing/choosePhoto'
import { openChat, passTime } from '../testing/openChat'
import { ACCOUNT } from '../testing/SilentServer'

type Home = Awaited<ReturnType<typeof openChat>>

/** What the user has sent, and what of it the server has taken. */
interface Said {
  texts: string[]
  taken: string[]
}

const newText = () => `text ${Math.random()}`

/** Sends what stands in the input, or else something new. */
async function write(home: Home, { texts }: Said) {
  const text = home.chat.composer.inputText.trim() || newText()
  if (!texts.some(one => text.includes(one))) texts.push(text)
  await home.say(text)
}

/** The finger has hit "send" in mid-sentence. */
async function writeOn(home: Home, said: Said) {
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

function answerStatus({ server }: Home, said: Said, state: TextState) {
  const message = [...server.sent('device_text'), ...server.sent('device_text_retry')].at(-1)
  if (!message) return
  const { client_message_id, client_attempt, text } = message
  if (state === 'started' || state === 'succeeded') said.taken.push(text)
  server.say({ type: 'device_text_status', client_message_id, client_attempt, state, text: 'Saved.' })
}

/** The role speaks, to what came last or to what the phone shows. */
function speak({ server, chat }: Home, said: Said, ...frames: IncomingFrame[]) {
  said.taken.push(server.lastWords ?? '', chat.round.isUserRound ? chat.round.messageText : '')
  server.say(...frames)
}

const sentence = { type: 'tts', state: 'sentence_start', audioTextType: 'text', text: 'Hi.' } as const

/** What happens to people who write to a role. */
const EVENTS: Record<string, (home: Home, said: Said, roll: ReturnType<typeof dice>) => unknown> = {
  write,
  'write again': write,
  'write, and go on before it is sent': writeOn,
  'type on': ({ chat }) => chat.composer.setInputText(`${chat.composer.inputText} and ${newText()}`),
  'begin to write': ({ chat }) => chat.composer.setInputText(chat.composer.inputText || newText()),
  'tap a suggestion': ({ chat }) => void chat.sendEntry.onSendSuggestion(`suggested ${newText()}`),
  retry: ({ chat }) => void chat.turn.retrySendText(),
  'another role comes': (home, _said, roll) => home.activate(roll([7, 8])),
  'turn to another role': ({ chat }, _said, roll) =>
    void chat.roles.switching.onRoleSelected(roll([7, 8].map(roleId => ({ roleId })))),
  'requests take their time, or no longer': ({ server }) => {
    server.travel = server.travel ? undefined : () => new Scope().pause(800)
  },
  'sign in, or the session is over': signInOrOut,
  'the connection drops': ({ server }) => server.drop(),
  'the line dies in mid-session, and nobody tells': ({ server }) => {
    server.greet()
    server.deaden()
  },
  'the server hangs up at once, or no longer': ({ server }) => {
    server.hangsUp = !server.hangsUp
    server.drop()
  },
  'choose a photo': async ({ chat, server }) => {
    void choosePhoto(chat, server)
    await passTime(5000)
  },
  'the server falls silent, or wakes': ({ server }) => {
    server.greets = !server.greets
  },
  'the server greets': ({ server }) => server.greet(),
  'the server tells how it stands': (home, said, roll) => answerStatus(home, said, roll(TEXT_STATES)),
  'the role begins': (home, said) => speak(home, said, { type: 'tts', state: 'start' }),
  'the role says something': (home, said) => speak(home, said, sentence),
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
function placesOf(text: string, { chat, server }: Home, { taken }: Said) {
  const { inputText } = chat.composer
  const { messageText, isUserRound } = chat.round
  const { sendFailed } = chat.turn
  const places = {
    input: inputText.includes(text),
    // The role may have spoken of something else over a text that failed.
    screen: isUserRound ? messageText.includes(text) : sendFailed,
    // Of photos it never says that it has taken them.
    server: [...taken, ...server.confirmed, ...server.sent('device_image_text').map(one => one.text)].some(
      one => one.includes(text),
    ),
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
  const said: Said = { texts: [], taken: [] }
  const told: string[] = []
  for (let event = 0; event < 15; event++) {
    const name = roll(Object.keys(EVENTS))
    told.push(name)
    await EVENTS[name]!(home, said, roll)
    await passTime()
    if (chat.round.isUserRound)
      for (const text of said.texts)
        expect(placesOf(text, home, said), told.join(', ')).not.toEqual(['input', 'screen'])
    expect(chat.composer.inputText, told.join(', ')).not.toContain('suggested')
  }
  server.greets = true
  server.hangsUp = false
  server.travel = undefined
  server.greet()
  await passTime(40_000)
  for (const text of said.texts)
    expect(placesOf(text, home, said), `${text}: ${told.join(', ')}`).not.toEqual([])
  expect(chat.thinking.isAiThinking, told.join(', ')).toBe(false)
  expect(chat.suggestions.waitingForReplySuggestion, told.join(', ')).toBe(false)
  chat.photoTurn.clearChatPhoto()
  await home.say('Are you there?')
  if (server.lastWords !== 'Are you there?') {
    // Nobody knew that the line was dead. Another role may have come with the new one: then the text is in the input.
    await passTime(31_000)
    void (chat.turn.sendFailed ? chat.turn.retrySendText() : chat.sendEntry.onSendMessage())
    await passTime()
  }
  expect(server.lastWords, told.join(', ')).toContain('Are you there?')
  if (UserCenter.isLogin()) UserCenter.logout()
})

import { runInAction } from 'mobx'
import { expect, test, vi } from 'vitest'
import { dice, randomOf, stories } from '../../../../sandbox/testing/dice'
import { appEvents } from '../../../core/AppEvents'
import { type Id, sameId } from '../../../core/ids'
import { Scope } from '../../../core/Scope'
import { LoginCoordinator } from '../../../services/account/LoginCoordinator'
import { UserCenter } from '../../../services/account/UserCenter'
import { type IncomingFrame, TEXT_STATES, type TextState } from '../frames'
import type { OutfitGameplay } from '../interaction/Gameplay'
import { choosePhoto } from '../testing/choosePhoto'
import { grantedMicrophone } from '../testing/grantedMicrophone'
import { openChat, passTime } from '../testing/openChat'
import { ACCOUNT } from '../testing/SilentServer'

// Deleting the files would take a second, and affect the next story.
vi.mock('../../../services/account/clearUserData', () => ({
  clearUserData: async () => {},
  filesForgotten: async () => {},
}))

const openHome = async () => {
  const microphone = grantedMicrophone()
  return Object.assign(await openChat(), { microphone })
}
type Home = Awaited<ReturnType<typeof openHome>>

/** The texts that the user has sent, and those that the server has taken. */
interface Said {
  texts: string[]
  taken: string[]
  /** The role to which each text was sent last. */
  to: Map<string, Id>
}

const newText = () => `text ${Math.random()}`

/** Sends the text in the input, or a new one. */
async function write(home: Home, { texts, to }: Said) {
  const text = home.chat.composer.inputText.trim() || newText()
  const { model, sendEntry } = home.chat
  if (model.currentRoleId && !sendEntry.isCheckingContentModeration) {
    to.set(text, model.currentRoleId)
    home.server.readBy.delete(text)
  }
  if (!texts.some(one => text.includes(one))) texts.push(text)
  await home.say(text)
}

/** "Send" is pressed in mid-sentence: the user goes on typing. */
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
  if (['processing', 'started', 'succeeded'].includes(state)) said.taken.push(text)
  server.say({ type: 'device_text_status', client_message_id, client_attempt, state, text: 'Saved.' })
}

/** The role replies to the last message, or to the one on screen. */
function speak({ server, chat }: Home, said: Said, ...frames: IncomingFrame[]) {
  said.taken.push(server.lastWords ?? '', chat.round.isUserRound ? chat.round.messageText : '')
  server.say(...frames)
}

const sentence = { type: 'tts', state: 'sentence_start', audioTextType: 'text', text: 'Hi.' } as const

const later = () => new Scope().pause(800)

/** Makes the role touchable, which shows the button to speak. */
function press({ chat }: Home, roll: Roll) {
  chat.gameplay.outfitGameplay = { scope: 'the dress' } as OutfitGameplay
  chat.gameplay.interactionScope = 'the dress'
  void chat.talk.onPressTalkIn(roll([1, 2]))
}

type Roll = ReturnType<typeof dice>
type Events = Record<string, (home: Home, said: Said, roll: Roll) => unknown>

/** The user's actions, with a slow server. */
const PEACE: Events = {
  write,
  'write again': write,
  'write, and go on before it is sent': writeOn,
  'type on': ({ chat }) => chat.composer.setInputText(`${chat.composer.inputText} and ${newText()}`),
  'begin to write': ({ chat }) => chat.composer.setInputText(chat.composer.inputText || newText()),
  'tap a suggestion': ({ chat }) => void chat.sendEntry.onSendSuggestion(`suggested ${newText()}`),
  'hold the button': (home, _said, roll) => runInAction(() => press(home, roll)),
  speak: ({ microphone }) => microphone.hear(),
  'let go': ({ chat }) => void chat.talk.onPressTalkOut(),
  'slide away': ({ chat }) => void chat.talk.onPressTalkCancel(),
  'another role comes': (home, _said, roll) => home.activate(roll([7, 8])),
  'turn to another role': ({ chat }, _said, roll) =>
    void chat.roles.switching.onRoleSelected(roll([7, 8].map(roleId => ({ roleId })))),
  'requests take their time, or no longer': ({ server }) => {
    server.travel = server.travel ? undefined : later
  },
  'requests are answered after the socket, or no longer': ({ server }) => {
    server.wayBack = server.wayBack ? undefined : later
  },
  'the phone is bound': ({ server }) => server.say({ type: 'iot', commands: [{ method: 'Bind' }] }),
  'the server works on it': (home, said) => answerStatus(home, said, 'processing'),
  'the role answers': (home, said) => speak(home, said, { type: 'tts', state: 'start' }, sentence),
  'the role says something': (home, said) => speak(home, said, sentence),
  'the role is heard without words': (home, said, roll) => {
    speak(home, said, {
      ...sentence,
      ...roll([{ text: '' }, { text: undefined }, { audioTextType: 'sound' }]),
    })
    home.server.sound(2)
  },
  'a sentence ends, and its voice goes on': (home, said) => {
    speak(home, said, { type: 'tts', state: 'sentence_end' })
    home.server.sound()
  },
  'the role ends': ({ server }) =>
    server.say({ type: 'tts', state: 'stop' }, { type: 'reply', state: 'end' }),
  'a moment passes': () => passTime(2500),
}

/** Everything that can happen during a chat, failures included. */
const EVENTS: Events = {
  ...PEACE,
  retry: ({ chat }) => void chat.turn.retrySendText(),
  'write to a role that can’t be had': async (home, said, roll) => {
    const { chat, server } = home
    const other = chat.model.roleList.find(({ roleId }) => !sameId(roleId, server.activeRole))
    server.refuses = true
    if (other) void chat.roles.switching.onRoleSelected(other)
    await passTime()
    server.refuses = false
    await write(home, said)
    await passTime(roll([0, 2500]))
  },
  'the role begins': (home, said) => speak(home, said, { type: 'tts', state: 'start' }),
  'the server refuses in words of its own': ({ server }) => {
    const data = JSON.stringify({ data: 'No more today.' })
    server.say({ type: 'iot', commands: [{ method: 'DeviceToast', parameters: { data } }] })
  },
  'the server understands what was said': ({ server }) => {
    if (server.packetsHeard) server.say({ type: 'stt', text: 'spoken' })
  },
  'sign in, or the session is over': signInOrOut,
  'the connection drops': ({ server }) => server.drop(),
  'the line dies in mid-session, and nobody tells': ({ server }) => {
    server.greet()
    server.freezeConnection()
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
  'half a minute passes': () => passTime(31_000),
  'the phone ends the app that was put away': async (home, _said, roll) => {
    await home.startAgain(async () => {
      if (roll([true, false])) home.server.drop()
      await passTime(roll([0, 2500, 31_000]))
      if (roll([true, false, false])) appEvents.emit('need_login')
    })
  },
  'the phone sleeps': () => {
    vi.setSystemTime(Date.now() + 60_000)
    appEvents.emit('APP_STATE_CHANGE', 'active')
  },
}

/** Where a text is: it must be in at least one place, and not in both the input and a retry. */
function placesOf(text: string, { chat, server }: Home, { taken }: Said) {
  const { inputText } = chat.composer
  const { messageText, isUserRound } = chat.round
  const { turn } = chat
  const places = {
    input: inputText.includes(text),
    // A reply may have replaced a failed text on screen; its retry remains.
    screen: isUserRound ? messageText.includes(text) : turn.sendFailed,
    // A photo waits with its words while another one is beside the input.
    waiting: turn.unconfirmed().inDoubt.some(({ photo, value }) => photo && value.includes(text)),
    // The server doesn't confirm photos, so a photo counts as taken once it was sent.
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
  const home = await openHome()
  const { server } = home
  const roll = dice(story)
  const said: Said = { texts: [], taken: [], to: new Map() }
  const told: string[] = []
  for (let event = 0; event < 15; event++) {
    const name = roll(Object.keys(EVENTS))
    told.push(name)
    await EVENTS[name]!(home, said, roll)
    await passTime()
    const { chat } = home
    for (const [text, reader] of server.readBy)
      expect([text, reader], told.join(', ')).toEqual([text, said.to.get(text) ?? reader])
    if (chat.round.isUserRound)
      for (const text of said.texts)
        expect(placesOf(text, home, said), told.join(', ')).not.toEqual(['input', 'screen'])
    expect(chat.composer.inputText, told.join(', ')).not.toContain('suggested')
  }
  const { chat } = home
  server.greets = true
  server.hangsUp = false
  server.travel = server.wayBack = undefined
  server.greet()
  // Long enough to detect a dead connection, and to wait for the answer after that.
  await passTime(100_000)
  for (const text of said.texts)
    expect(placesOf(text, home, said), `${text}: ${told.join(', ')}`).not.toEqual([])
  const { thinking, shown = '' } = home.screen
  expect([thinking, shown.replace(/^\w+: /, '')], told.join(', ')).toEqual([
    undefined,
    chat.round.messageText,
  ])
  expect(chat.suggestions.waitingForReplySuggestion, told.join(', ')).toBe(false)
  chat.photoTurn.clearChatPhoto()
  await home.say('Are you there?')
  if (server.lastWords !== 'Are you there?') {
    // The connection was dead without notice. If the reconnect brought another role, the text is in the input.
    await passTime(31_000)
    void (chat.turn.sendFailed ? chat.turn.retrySendText() : chat.sendEntry.onSendMessage())
    await passTime()
  }
  expect(server.lastWords, told.join(', ')).toContain('Are you there?')
  if (UserCenter.isLogin()) UserCenter.logout()
})

test.each(stories(200))(
  'a server that takes its time loses, doubles and cuts off nothing: story %i',
  async story => {
    vi.spyOn(Math, 'random').mockImplementation(randomOf(story))
    const home = await openHome()
    const { chat, server } = home
    const roll = dice(story)
    const said: Said = { texts: [], taken: [], to: new Map() }
    const told: string[] = []
    for (let event = 0; event < 10; event++) {
      const name = roll(Object.keys(PEACE))
      told.push(name)
      await PEACE[name]!(home, said, roll)
      await passTime(roll([0, 0, 800]))
      for (const { text } of server.sent('device_text'))
        expect(chat.composer.inputText, told.join(', ')).not.toContain(text)
      expect(server.sent('hello'), told.join(', ')).toHaveLength(1)
    }
    await passTime(60_000)
    expect(server.sent('hello'), told.join(', ')).toHaveLength(1)
  },
)

/** Failures of the connection only: once back, the server reports each message's state correctly. */
const ABSENCE = [
  'retry',
  'the connection drops',
  'the server hangs up at once, or no longer',
  'half a minute passes',
  'the phone ends the app that was put away',
] as const

test.each(stories(100))('nothing is said twice to a server that was away: story %i', async story => {
  vi.spyOn(Math, 'random').mockImplementation(randomOf(story))
  const home = await openHome()
  const { server } = home
  const roll = dice(story)
  const said: Said = { texts: [], taken: [], to: new Map() }
  const told: string[] = []
  for (let event = 0; event < 15; event++) {
    const name = roll([...Object.keys(PEACE), ...ABSENCE, ...ABSENCE])
    told.push(name)
    await EVENTS[name]!(home, said, roll)
    await passTime()
  }
  server.hangsUp = false
  await passTime(100_000)
  const heard = server.sent('device_text').map(({ text }) => text)
  expect(heard, told.join(', ')).toHaveLength(new Set(heard).size)
  for (const text of heard) expect(home.chat.composer.inputText, told.join(', ')).not.toContain(text)
})

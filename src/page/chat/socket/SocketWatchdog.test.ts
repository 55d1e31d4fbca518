import { expect, test, vi } from 'vitest'
import { phoneLine } from '../../../../sandbox/testing/phoneLine'
import { MINUTE, SECOND } from '../../../core/time'
import { choosePhoto } from '../testing/choosePhoto'
import { HomeStory } from '../testing/HomeStory'
import { openChat, passTime } from '../testing/openChat'

type Home = Awaited<ReturnType<typeof openChat>>

test.each<[string, (home: Home) => unknown]>([
  [
    'whose request to activate a role is answered after the role has come',
    async ({ chat, server }) => {
      server.answers.activateForGuest = () => {
        server.activate(8)
        return passTime(0)
      }
      void chat.roles.switching.onRoleSelected(chat.model.roleList[1]!)
      await passTime(500)
    },
  ],
  [
    'that thinks long about a photo',
    async ({ chat, server, say }) => {
      await choosePhoto(chat, server)
      await say('look')
    },
  ],
  ['that thinks long about a text', ({ say }) => say('hello')],
  ['that has no scene to show', () => {}],
])('nobody hangs up on a server %s', async (_case, happens) => {
  const home = await openChat()
  await happens(home)
  await passTime(90_000)
  expect(home.server.sent('hello')).toHaveLength(1)
  home.server.say({ type: 'tts', state: 'sentence_start', audioTextType: 'text', text: 'Well …' })
  expect(home.screen.shown).toMatch('role: ')
})

test('a retry is heard although the line died unnoticed right after the server had begun to think', async () => {
  const { chat, server, say } = await openChat()
  await say('hello')
  const { client_message_id, client_attempt } = server.sent('device_text')[0]!
  server.say({ type: 'device_text_status', client_message_id, client_attempt, state: 'started' })
  server.freezeConnection()
  await passTime(31_000)
  expect(chat.turn.sendFailed).toBe(true)
  void chat.turn.retrySendText()
  await passTime(5000)
  expect(server.sent('device_text_retry')[0]?.text).toBe('hello')
  expect(chat.turn.sendFailed).toBe(false)
})

test('a connection that has died while the user was at a Wi-Fi’s sign-in page is replaced at the return', async () => {
  const story = await new HomeStory().talkingTo(1)
  await story.emit('APP_STATE_CHANGE', 'background')
  story.server.freezeConnection()
  await story.emit('APP_STATE_CHANGE', 'active')
  await story.pass(12_000)
  expect(story.home.model.status).toBe('connecting')
  await story.end()
})

test('a phone asks once whether the line is alive when a reply breaks off, and less and less often at rest', async () => {
  const story = await new HomeStory().talkingTo(1)
  const { home, server } = story
  let questions = 0
  const rest = async (minutes: number) => {
    const before = questions
    for (let passed = 0; passed < minutes * MINUTE; passed += 5 * SECOND) {
      await vi.advanceTimersByTimeAsync(5 * SECOND)
      if (server.heard('ready_new').length === questions) continue
      questions = server.heard('ready_new').length
      await story.ready(1)
      await story.confirm(1, 'scene of 1')
    }
    return questions - before
  }
  await rest(1)
  expect([await rest(60), await rest(60)]).toEqual([7, 4])
  server.answers.checkVisitorContentModeration = () => ({ safe: true })
  home.composer.setInputText('hello')
  await home.sendEntry.onSendMessage()
  await story.say({ type: 'tts', state: 'stop' })
  await story.say({ type: 'reply', state: 'end' })
  expect(await rest(5)).toBeGreaterThan(1)
  for (let reply = 0; reply < 2; reply++) {
    await story.say({ type: 'tts', state: 'start' })
    await story.say({ type: 'tts', state: 'sentence_start', audioTextType: 'text', text: 'Once upon a …' })
    expect(await rest(2)).toBe(1)
  }
  server.freezeConnection()
  await rest(17)
  server.open()
  expect(server.sent('hello')).toHaveLength(2)
  await story.end()
})

test('a line that died with the previous network is found as soon as the phone has another', async () => {
  const { lose, restore } = phoneLine()
  const { server } = await openChat()
  lose()
  server.freezeConnection()
  restore()
  await passTime(20 * SECOND)
  expect(server.sent('hello')).toHaveLength(2)
})

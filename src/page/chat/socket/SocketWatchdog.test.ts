import { expect, test } from 'vitest'
import { choosePhoto } from '../testing/choosePhoto'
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
  server.deaden()
  await passTime(31_000)
  expect(chat.turn.sendFailed).toBe(true)
  void chat.turn.retrySendText()
  await passTime(5000)
  expect(server.sent('device_text_retry')[0]?.text).toBe('hello')
  expect(chat.turn.sendFailed).toBe(false)
})

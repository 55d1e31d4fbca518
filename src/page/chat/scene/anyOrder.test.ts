import { expect, test } from 'vitest'
import { MINUTE, SECOND } from '../../../core/time'
import { UserCenter } from '../../../services/UserCenter'
import { stories } from '../testing/dice'
import { LivingServer, ROLES } from '../testing/LivingServer'

/** What happens to a home and its role. */
const EVENTS: Record<string, (server: LivingServer, role: number) => unknown> = {
  'the user taps a role': ({ story: { home } }, role) => {
    const tapped = home.model.roleList.find(({ roleId }) => roleId === role)
    if (tapped) void home.roles.switching.onRoleSelected(tapped)
  },
  'another screen starts a chat': ({ story }, roleId) =>
    story.emit('START_CHAT_WITH_ROLE', { roleId, activated: false }),
  'a badge takes a role': (server, role) => server.bind(role),
  'the role moves on': server => server.moveOn(),
  'the connection is lost': ({ story }) => story.drop(),
  'the server forgets the role': server => server.forget(),
  'a role expires, or is bought again': (server, role) => server.expire(role),
  'the user signs in or out': ({ story: { home, server } }) => {
    if (UserCenter.isLogin()) UserCenter.logout()
    else void home.login.onLoginSuccess({ token: `${Math.random()}`, userId: server.user })
  },
  'the app is opened again': async ({ story }) => {
    await story.close()
    await story.open()
  },
}

test.each(stories(90))(
  'whatever happens, the home finds to the active role and its scene: story %i',
  async number => {
    const server = new LivingServer(number)
    const { story, roll } = server
    const told: string[] = []
    await story.open()
    for (let event = 0; event < 12; event++) {
      const name = roll(Object.keys(EVENTS))
      const role = roll(ROLES)
      told.push(`${name} (${role})`)
      await EVENTS[name]!(server, role)
      await server.pass(roll([250, 500, 1000, 5000]))
    }
    server.isReliable = true
    await story.drop()
    for (let question = 0; question < 5; question++) {
      await server.pass(12 * SECOND)
      if (story.home.model.showAlertModal) story.home.sharedAlert.onAlertCancel()
    }
    await server.pass(MINUTE)
    const { screen } = story
    await story.end()
    expect(screen, told.join(', ')).toMatchObject(server.truth)
  },
)

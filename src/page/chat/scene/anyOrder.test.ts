import { autorun } from 'mobx'
import { expect, test, vi } from 'vitest'
import { stories } from '../../../../sandbox/testing/dice'
import { appEvents } from '../../../core/AppEvents'
import { MINUTE, SECOND } from '../../../core/time'
import { UserCenter } from '../../../services/account/UserCenter'
import { LivingServer, ROLES } from '../testing/LivingServer'
import { ACCOUNT } from '../testing/SilentServer'

/** Events that can reach the home screen in any order. */
const EVENTS: Record<string, (server: LivingServer, role: number) => unknown> = {
  'the user taps a role': ({ story: { home } }, role) => {
    const tapped = home.model.roleList.find(({ roleId }) => roleId === role)
    if (tapped) void home.roles.switching.onRoleSelected(tapped)
  },
  'the user types on': ({ story: { home } }) =>
    home.composer.setInputText(`${home.composer.inputText} and so on`.trim()),
  'another screen starts a chat': ({ story }, roleId) =>
    story.emit('START_CHAT_WITH_ROLE', { roleId, activated: false }),
  'a badge takes a role': (server, role) => server.bind(role),
  'the role moves on': server => server.moveOn(),
  'the connection is lost': ({ story }) => story.drop(),
  'scenes come by themselves no longer, or again': server => server.sendOtherwise(),
  'the line dies, and nobody tells': ({ story }) => story.server.freezeConnection(),
  'the server hangs up at once, or no longer': server => {
    server.hangsUp = !server.hangsUp
    return server.story.drop()
  },
  'the server begins anew, without the role': server => {
    server.forget()
    return server.story.drop()
  },
  'the server begins anew; a role has expired, or is bought again': (server, role) => {
    server.expire(role)
    return server.story.drop()
  },
  'the user signs in or out': ({ story: { home }, roll }) => {
    if (UserCenter.isLogin()) return UserCenter.logout()
    const bindStatus = roll(['BOUND', 'BINDING', 'BIND_FAIL'])
    const login = { token: `${Math.random()}`, userId: ACCOUNT, bindStatus }
    void home.login.onLoginSuccess(login, { toySn: 'VAPP1' })
  },
  'the server has bound the device': ({ story }) =>
    story.say({ type: 'iot', commands: [{ method: 'Bind' }] }),
  'the phone sleeps': () => {
    appEvents.emit('APP_STATE_CHANGE', 'background')
    vi.setSystemTime(Date.now() + 5 * MINUTE)
    appEvents.emit('APP_STATE_CHANGE', 'active')
  },
  'the user closes a question': ({ story: { home } }) => {
    if (home.sharedAlert.isShown) home.sharedAlert.onAlertClose()
  },
  'the app is opened again': async ({ story }) => {
    await story.close()
    await story.open()
  },
}

/** Reports a draft that is lost although role and user haven't changed. */
class DraftWatch {
  #role = ''

  /** Returns a function that checks whether the draft is still there, or was allowed to go. */
  begin({ story: { home } }: LivingServer) {
    const { inputText } = home.composer
    const token = UserCenter.authToken()
    const company = new Set([this.#role])
    const stop = autorun(() => {
      this.#role = String(home.model.currentRoleId || this.#role)
      company.add(this.#role)
    })
    return ({ story }: LivingServer) => {
      stop()
      const isSame = story.home === home && UserCenter.authToken() === token && company.size === 1
      return !isSame || home.composer.inputText.startsWith(inputText)
    }
  }
}

test.each(stories(90))(
  'whatever happens, the home finds to the active role and its scene: story %i',
  async number => {
    const server = new LivingServer(number)
    const { story, roll } = server
    const told: string[] = []
    const drafts = new DraftWatch()
    await story.open()
    for (let event = 0; event < 12; event++) {
      const name = roll(Object.keys(EVENTS))
      const role = roll(ROLES)
      told.push(`${name} (${role})`)
      const isDraftSafe = drafts.begin(server)
      await EVENTS[name]!(server, role)
      await server.pass(roll([250, 500, 1000, 5000]))
      expect(isDraftSafe(server), told.join(', ')).toBe(true)
    }
    server.isReliable = true
    for (let question = 0; question < 5; question++) {
      await server.pass(12 * SECOND)
      if (story.home.sharedAlert.isShown) story.home.sharedAlert.onAlertCancel()
    }
    // A dead connection is detected after two silent minutes.
    await server.pass(1.5 * MINUTE)
    const { screen, loadedAgain } = story
    await story.end()
    expect(screen, told.join(', ')).toMatchObject(server.truth)
    expect(loadedAgain, told.join(', ')).toEqual([])
  },
)

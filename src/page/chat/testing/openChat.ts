import { autorun, configure } from 'mobx'
import { onTestFinished, vi } from 'vitest'
import { MORNING } from '../../../../sandbox/testing/dice'
import type { Id } from '../../../core/ids'
import { AppRestart } from '../../../services/AppRestart'
import { UserCenter } from '../../../services/account/UserCenter'
import { ChatVM } from '../ChatVM'
import { FakeServer } from './FakeServer'

configure({ enforceActions: 'always' })

/** Moves the clock, and runs everything that is due. */
export const passTime = async (milliseconds = 0) => {
  await vi.advanceTimersByTimeAsync(milliseconds)
}

/** Opens a connected home screen with an active role. When the test ends, its clock and network go, and who is signed in. */
export async function openChat() {
  vi.useFakeTimers({ now: MORNING })
  const warnings = vi.spyOn(console, 'warn')
  const server = new FakeServer()
  /** The typed part of the message, as its view draws it. */
  let typed = ''
  const start = () => {
    const home = new ChatVM()
    home.start()
    autorun(() => {
      typed = home.typewriter.text
    })
    return home
  }
  let chat = start()
  onTestFinished(async () => {
    chat.end()
    if (UserCenter.isLogin()) UserCenter.logout()
    // Who has signed out is forgotten once more after a second: not during the next test.
    await passTime(1000)
    AppRestart.stateChanged('active')
    const ofMobx = warnings.mock.calls.filter(([text]) => String(text).startsWith('[MobX]'))
    if (ofMobx.length) throw new Error(String(ofMobx[0]))
    if (server.mistaken.length) throw new Error(`named somebody else: ${server.mistaken}`)
  })
  await passTime()
  await chat.draftRecovery.restoreDraft()
  return {
    get chat() {
      return chat
    },
    server,
    /** The user leaves the app, the system ends it, and the user opens it again. */
    async startAgain(meanwhile = () => passTime()) {
      AppRestart.stateChanged('background')
      await meanwhile()
      await passTime()
      chat.end()
      AppRestart.stateChanged('active')
      chat = start()
      // The phone reads its storage first.
      for (let turn = 0; turn < 100 && !chat.model.currentRoleId; turn++) await passTime()
      let isRestored = false
      void chat.draftRecovery.restoreDraft().then(() => {
        isRestored = true
      })
      // A photo in doubt is looked up on the server, which may take its time.
      while (!isRestored) await passTime(100)
    },
    async activate(roleId: Id) {
      server.activate(roleId)
      await passTime()
    },
    /** The user selects the other role. The server activates it when the returned function is called. */
    async turnSlowly() {
      const activation = Promise.withResolvers<void>()
      server.answers.activateForGuest = () => activation.promise.then(() => server.activate(8))
      void chat.roles.switching.onRoleSelected(chat.model.roleList[1]!)
      await passTime(1000)
      return async () => {
        activation.resolve()
        await passTime()
      }
    },
    /** The user types a text and presses "send". */
    async say(text: string) {
      chat.composer.setInputText(text)
      void chat.sendEntry.onSendMessage()
      await passTime()
    },
    /** What the user sees of the conversation. */
    get screen() {
      const { messageText, isUserRound } = chat.round
      const { sendFailed } = chat.turn
      const { isAiThinking } = chat.thinking
      const { inputText } = chat.composer
      const speaker = isUserRound ? 'you' : 'role'
      return {
        shown: messageText && `${speaker}: ${typed}`,
        ...(sendFailed && { retry: true }),
        ...(isAiThinking && { thinking: true }),
        ...(inputText && { input: inputText }),
      }
    },
  }
}

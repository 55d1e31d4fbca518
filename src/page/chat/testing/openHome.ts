import { configure } from 'mobx'
import { expect, onTestFinished, vi } from 'vitest'
import { Sandbox } from '../../../../sandbox/Sandbox'
import { tinyWorld } from '../../../../sandbox/testing/tinyWorld'
import type { LoginResult } from '../../../services/account/LoginCoordinator'
import { ApiClient } from '../../../services/requests/ApiClient'
import { ServiceManager } from '../../../services/requests/ServiceManager'
import { ChatVM } from '../ChatVM'

configure({ enforceActions: 'always' })

/** Moves the clock until the condition is true. */
export async function until(isSo: () => boolean) {
  for (let step = 0; step < 200 && !isSo(); step++) await vi.advanceTimersByTimeAsync(50)
  expect(isSo(), String(isSo)).toBe(true)
}

/** The home screen's store, connected to the sandbox's servers in the same process. */
export async function openHome() {
  vi.useFakeTimers({
    toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date', 'performance'],
  })
  const sandbox = new Sandbox({ world: tinyWorld, pace: 0 })
  vi.stubGlobal('fetch', sandbox.fetch)
  vi.stubGlobal('WebSocket', sandbox.WebSocket)
  await ServiceManager.init()
  const chat = new ChatVM()
  onTestFinished(() => chat.end())
  chat.start()
  const isReady = () => chat.model.chatStatus === 'chatting'
  await until(isReady)
  return {
    sandbox,
    chat,
    /** Signs in with a code by e-mail, as the login sheet does. */
    async signIn(emailOrMobile: string) {
      const body = { emailOrMobile, authType: 'email', sendType: 'regOrLogin', params_encrypt: true }
      await ApiClient.mutate('/api/user/sendCode', body)
      const { code } = sandbox.codes.valid.at(-1)!
      const toySn = chat.device.toySn
      const { data } = await ApiClient.mutate<LoginResult>('/api/user/checkCode', { ...body, code, toySn })
      await chat.login.onLoginSuccess({ ...data!, newCustomer: false }, { toySn })
      await until(isReady)
    },
  }
}

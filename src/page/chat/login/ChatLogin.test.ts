import { expect, test, vi } from 'vitest'
import { Router } from '../../../navigation/Router'
import type { LoginResult } from '../../../services/LoginCoordinator'
import * as Toast from '../../../services/Toast'
import { UserCenter } from '../../../services/UserCenter'
import { openChat, passTime } from '../testing/openChat'

const login = (more: Partial<LoginResult> = {}): LoginResult => ({ token: 'token', userId: 12, ...more })

test.each<{ name: string; bindStatus?: string; asked?: string; polled?: string[]; toast?: string }>([
  { name: 'the server has bound it', bindStatus: 'BOUND' },
  { name: 'it is bound at once', asked: 'BOUND' },
  { name: 'the server is at it', bindStatus: 'BINDING', polled: ['BINDING', 'BOUND'] },
  { name: 'the server has failed', bindStatus: 'BIND_FAIL', toast: '设备绑定失败，请联系客户支持' },
  { name: 'it fails later', asked: 'BINDING', polled: ['BIND_FAIL'], toast: '绑定失败' },
  { name: 'nothing comes of it', bindStatus: 'BINDING', polled: [], toast: '绑定超时' },
])(
  'after a login the phone belongs to the user: $name',
  async ({ bindStatus, asked, polled = [], toast }) => {
    const { chat, server } = await openChat()
    const told = vi.spyOn(Toast, 'toastError')
    const bind = vi.fn(() => ({ bindStatus: asked }))
    server.answers.asyncBind = bind
    server.answers.queryBindResult = () => ({ bindStatus: polled.shift() })
    server.answers.authDeviceLoginEncrypt = () => ({
      toySn: 'VAPP1',
      macId: 'mac-1',
      bound: true,
      userId: 12,
      userToyId: '9',
    })
    const done = chat.login.onLoginSuccess(login({ bindStatus }), { toySn: 'VAPP1' })
    expect(await chat.login.onLoginSuccess(login({ bindStatus }), { toySn: 'VAPP1' })).toBe(false)
    await passTime(25_000)
    expect(await done).toBe(!toast)
    expect(bind).toHaveBeenCalledTimes(asked ? 1 : 0)
    expect(told.mock.calls.map(([error]) => (error as Error).message)).toEqual(toast ? [toast] : [])
    expect(chat.model.isLoggedIn).toBe(true)
    UserCenter.logout()
  },
)

test('a new customer chooses a role first; choosing it as somebody else does nothing', async () => {
  const { chat, server } = await openChat()
  const activated: unknown[] = []
  server.answers.activate = ({ activateRoleId }) => void activated.push(activateRoleId)
  server.answers.authDeviceLoginEncrypt = () => ({
    toySn: 'VAPP1',
    macId: 'mac-1',
    bound: true,
    userId: 12,
    userToyId: '9',
  })
  const opened = vi.spyOn(Router, 'gotoPage').mockImplementation(() => undefined as never)
  const enter = async (token: string) => {
    void chat.login.onLoginSuccess(login({ token, newCustomer: true }))
    await passTime()
    const [, props] = opened.mock.lastCall ?? []
    return (roleId: number) => (props as { onComplete?(roleId: number): void })?.onComplete?.(roleId)
  }
  const first = await enter('one')
  UserCenter.logout()
  await passTime()
  const second = await enter('two')
  first(7)
  await passTime()
  expect(activated).toEqual([])
  second(8)
  await passTime()
  expect(activated).toEqual([8])
  UserCenter.logout()
})

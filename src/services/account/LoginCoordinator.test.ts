import { expect, test, vi } from 'vitest'
import { appEvents } from '../../core/AppEvents'
import { Logins } from './LoginCoordinator'
import { UserCenter } from './UserCenter'

test('a refused session ends once, at home, and a guest stays where they are', () => {
  const goHome = vi.fn(() => expect(UserCenter.isLogin()).toBe(false))
  const logins = new Logins(UserCenter)
  logins.initialize(goHome)
  logins.onLoginSuccess({ userId: 7, token: 'token-1' })
  expect(UserCenter.isLogin()).toBe(true)
  appEvents.emit('need_login')
  appEvents.emit('need_login')
  expect(goHome).toHaveBeenCalledTimes(1)
})

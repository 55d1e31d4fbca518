import { expect, test, vi } from 'vitest'
import { nativeToast } from '../../../native/toast'
import { ApiClient } from '../../../services/requests/ApiClient'
import { VerifyVM } from './VerifyVM'

test.each([
  ['changeMobile', 0, true],
  ['changeMobile', 200, false],
  ['delUser', 0, true],
  ['delUser', 200, false],
])('%s: a code that the server answers with %s proves the number: %s', async (sendType, code, isProven) => {
  const toasts = vi.spyOn(nativeToast, 'show').mockImplementation(() => {})
  vi.spyOn(ApiClient, 'query').mockImplementation(async path =>
    path === '/api/user/getUserInfo'
      ? { code: 0, data: { userId: 1 } as never }
      : { code, message: 'Try again tomorrow' },
  )
  const proven = vi.fn()
  const vm = new VerifyVM({ sendType }, proven)
  vm.changeAccount('13912345678')
  await vm.check('123456')
  expect(proven).toHaveBeenCalledTimes(isProven ? 1 : 0)
  expect(toasts.mock.calls.map(([{ message }]) => message)).toEqual(isProven ? [] : ['Try again tomorrow'])
})

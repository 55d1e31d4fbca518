import { expect, onTestFinished, test, vi } from 'vitest'
import { signedIn } from '../../../../sandbox/testing/signedIn'
import { appEvents } from '../../../core/AppEvents'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { UserCenter } from '../../../services/account/UserCenter'
import { ApiClient } from '../../../services/requests/ApiClient'
import { IdentifyVM } from './IdentifyVM'

const PROVED = 'identify.toast.authentication_is_successful_information'
const REFUSED = 'identify.toast.authentication_failed_please_re_authenti'

test.each([
  { name: 'an emptied field stays empty', isCertified: false, idNumber: '' },
  { name: 'who was verified meanwhile sees what is known', isCertified: true, idNumber: '110***' },
])('after a look at another app $name', async ({ isCertified, idNumber }) => {
  vi.useFakeTimers()
  const user = { realName: 'Robin', idNumber: '110***', isCertified: false }
  vi.spyOn(ApiClient, 'query').mockImplementation(async () => ({
    code: 0,
    data: { ...user } as never,
  }))
  const form = new IdentifyVM(() => {})
  onTestFinished(form.start())
  await vi.advanceTimersByTimeAsync(SECOND)
  expect(form.idNumber).toBe('110***')
  form.onIdNumberChange('')
  appEvents.emit('APP_STATE_CHANGE', 'background')
  await vi.advanceTimersByTimeAsync(10 * SECOND)
  user.isCertified = isCertified
  appEvents.emit('APP_STATE_CHANGE', 'active')
  await vi.advanceTimersByTimeAsync(SECOND)
  expect(form).toMatchObject({ isCertified, idNumber })
})

test.each([
  ['that the authorities don’t know is refused, and the form stays', '11010119900307', undefined, REFUSED, 0],
  ['whose answer got lost is proved, and the form closes', '110101199003070018', 'unanswered', PROVED, 1],
] as const)('a number %s', async (_case, idNumber, mishap, message, closed) => {
  const { sandbox, told } = await signedIn()
  if (mishap) sandbox.trouble.nextRequest('/api/user/userRealNameAuthentication', mishap)
  const close = vi.fn()
  const form = new IdentifyVM(close)
  form.onIdNameChange('王小明')
  form.onIdNumberChange(idNumber)
  await form.onSave()
  expect(told.mock.calls).toMatchObject([[{ message: t(message) }]])
  expect(close).toHaveBeenCalledTimes(closed)
})

test('who signs in while somebody else’s name is being proved reads nothing of it', async () => {
  const { told } = await signedIn()
  const form = new IdentifyVM(() => {})
  vi.spyOn(ApiClient, 'query').mockImplementation(async () => {
    UserCenter.didLogin({ userId: 'another' }, 'token')
    return { code: 0, data: { isCertified: true } as never }
  })
  await form.onSave()
  expect(told).not.toHaveBeenCalled()
})

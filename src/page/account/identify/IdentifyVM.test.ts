import { expect, onTestFinished, test, vi } from 'vitest'
import { signedIn } from '../../../../sandbox/testing/signedIn'
import { appEvents } from '../../../core/AppEvents'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { ApiClient } from '../../../services/requests/ApiClient'
import { IdentifyVM } from './IdentifyVM'

test.each([
  { name: 'an emptied field stays empty', isCertified: false, idNumber: '' },
  { name: 'who was verified meanwhile sees what is known', isCertified: true, idNumber: '110***' },
])('after a look at another app $name', async ({ isCertified, idNumber }) => {
  vi.useFakeTimers()
  const user = { realName: 'Robin', idNumber: '110***', isCertified: false }
  vi.spyOn(ApiClient, 'doPostRequest').mockImplementation(async () => ({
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

test('a number that the authorities don’t know is told as refused, and the form stays', async () => {
  const { person, told } = await signedIn()
  const close = vi.fn()
  const form = new IdentifyVM(close)
  form.onIdNameChange('王小明')
  form.onIdNumberChange('11010119900307')
  await form.onSave()
  expect([person.certified, close.mock.calls]).toEqual([undefined, []])
  const message = t('identify.toast.authentication_failed_please_re_authenti')
  expect(told.mock.calls).toMatchObject([[{ message }]])
})

import { expect, test, vi } from 'vitest'
import { signedIn } from '../../../../sandbox/testing/signedIn'
import { IdentifyVM } from './IdentifyVM'

test.each([
  ['unanswered', 'closes', 1],
  ['lost', 'stays open', 0],
] as const)('the form of a real name whose request is %s %s', async (fate, _then, closings) => {
  const { sandbox, told } = await signedIn()
  const close = vi.fn()
  const form = new IdentifyVM(close)
  form.onIdNameChange('王小明')
  form.onIdNumberChange('110101199003070018')
  sandbox.trouble.nextRequest('/api/user/userRealNameAuthentication', fate)
  await form.onSave()
  expect(close).toHaveBeenCalledTimes(closings)
  expect(told).toHaveBeenCalledTimes(1)
})

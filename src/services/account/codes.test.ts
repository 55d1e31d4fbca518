import { expect, test } from 'vitest'
import { signedIn } from '../../../sandbox/testing/signedIn'
import { changeContact, sendCode } from './codes'

const number = { emailOrMobile: '+8613912345678', authType: 'mobile', sendType: 'changeMobile' } as const

test.each([
  ['the answer is lost', 'unanswered', true],
  ['the question is lost', 'lost', false],
] as const)(
  'a number has changed if the account says so, whatever gets lost: %s',
  async (_case, mishap, isChanged) => {
    const { sandbox } = await signedIn({ mobile: '+8613800000000' })
    await sendCode(number)
    const { code } = sandbox.codes.valid.at(-1)!
    sandbox.trouble.nextRequest('/api/user/checkCode', mishap)
    const change = await Promise.allSettled([changeContact({ ...number, code })])
    expect(change[0].status).toBe(isChanged ? 'fulfilled' : 'rejected')
  },
)

import { expect, onTestFinished, test, vi } from 'vitest'
import { Sandbox } from '../../../sandbox/Sandbox'
import { tinyWorld } from '../../../sandbox/testing/tinyWorld'
import { ServiceManager } from '../requests/ServiceManager'
import { changeContact, sendCode } from './codes'
import { UserCenter } from './UserCenter'

const number = { emailOrMobile: '+8613912345678', authType: 'mobile', sendType: 'changeMobile' } as const

test.each([
  ['the answer is lost', 'unanswered', true],
  ['the question is lost', 'lost', false],
] as const)(
  'a number has changed if the account says so, whatever gets lost: %s',
  async (_case, mishap, isChanged) => {
    for (const level of ['info', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {})
    const sandbox = new Sandbox({ world: tinyWorld, pace: 0 })
    vi.stubGlobal('fetch', sandbox.fetch)
    onTestFinished(() => {
      vi.unstubAllGlobals()
      vi.restoreAllMocks()
    })
    await ServiceManager.init()
    const person = sandbox.welcome({ isGuest: false, mobile: '+8613800000000' })
    UserCenter.didLogin({ userId: person.id }, sandbox.records.startSession(person))
    await sendCode(number)
    const { code } = sandbox.codes.valid.at(-1)!
    sandbox.trouble.nextRequest('/api/user/checkCode', mishap)
    const change = await Promise.allSettled([changeContact({ ...number, code })])
    expect(change[0].status).toBe(isChanged ? 'fulfilled' : 'rejected')
  },
)

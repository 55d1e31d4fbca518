import { expect, test, vi } from 'vitest'
import type { Sandbox } from '../../../../sandbox/Sandbox'
import { signedIn } from '../../../../sandbox/testing/signedIn'
import { appEvents } from '../../../core/AppEvents'
import { t } from '../../../i18n/KeyedI18n'
import { MessageModal } from '../../../modals/MessageModal'
import { UserCenter } from '../../../services/account/UserCenter'
import { appleAccountApi } from '../../../services/signIn/providerAccounts'
import { AffirmVM } from './AffirmVM'
import { deletionProof } from './deletionProof'

const PATH = '/api/user/delReq'

test.each<[string, (sandbox: Sandbox) => void, asked: boolean, signedIn: boolean, askedBackIn: number]>([
  ['the server agrees', () => {}, true, false, 0],
  ['the answer is lost', ({ trouble }) => trouble.nextRequest(PATH, 'unanswered'), true, false, 0],
  ['the question is lost', ({ trouble }) => trouble.nextRequest(PATH, 'lost'), true, false, 0],
  ['the server refuses', ({ trouble }) => trouble.refuse(PATH, 9, 'Not now'), false, true, 0],
  ['the session had ended before', ({ records }) => records.endAllSessions(), false, true, 1],
  ['the session ends at that moment', ({ trouble }) => trouble.refuse(PATH, 401, 'Sign in'), false, true, 1],
])(
  'whoever asks for their account’s deletion knows whether it was heard: %s',
  async (_case, happen, isAsked, isIn, back) => {
    const { sandbox, person, told } = await signedIn({ proof: 'proof' })
    deletionProof.grant('proof')
    const page = new AffirmVM()
    await page.fetchReasonList()
    page.choose(0)
    const asked = vi.fn()
    const stop = appEvents.on('need_login', asked)
    happen(sandbox)
    await page.affirm()
    stop()
    expect([person.leavesAt !== undefined, UserCenter.isLogin()]).toEqual([isAsked, isIn])
    expect(asked).toHaveBeenCalledTimes(back)
    expect(told).toHaveBeenCalledTimes(isAsked ? 0 : 1)
    // The code was for this request alone: links open the page, too.
    expect(new AffirmVM().proof).toBeUndefined()
  },
)

test.each([
  ['closes the question', undefined, false],
  ['cancels', 'common.title.cancel', false],
  ['goes on', 'appleAccountDeletion.title.continue_deletion', true],
] as const)(
  'who still has to take back what Apple was allowed is asked before the account is deleted, and %s',
  async (_case, answer, isAsked) => {
    const { person } = await signedIn({ proof: 'proof' })
    vi.spyOn(appleAccountApi, 'status').mockResolvedValue({ appleConnected: true })
    vi.spyOn(appleAccountApi, 'challenge').mockRejectedValue(new Error('Closed'))
    vi.spyOn(MessageModal, 'push').mockImplementation(async ({ buttonTitles, onButtonClicks, onClose }) =>
      (answer ? onButtonClicks[buttonTitles.indexOf(t(answer))] : onClose)!(),
    )
    deletionProof.grant('proof')
    const page = new AffirmVM()
    await page.fetchReasonList()
    page.choose(0)
    await page.affirm()
    expect([person.leavesAt !== undefined, UserCenter.isLogin()]).toEqual([isAsked, !isAsked])
  },
)

test('a code that somebody has entered deletes no account of who signs in after them', async () => {
  await signedIn({ proof: 'proof' })
  deletionProof.grant('proof')
  UserCenter.didLogin({ userId: 'another' }, 'token')
  expect(new AffirmVM().proof).toBeUndefined()
})

test('reasons that somebody is reading stay, though a second request for them fails', async () => {
  const { sandbox } = await signedIn()
  const page = new AffirmVM()
  await page.fetchReasonList()
  const shown = page.reasonList
  sandbox.trouble.nextRequest('/api/user/config/getList', 'lost')
  await expect(page.fetchReasonList()).rejects.toThrow()
  expect([shown.length > 0, page.reasonList]).toEqual([true, shown])
})

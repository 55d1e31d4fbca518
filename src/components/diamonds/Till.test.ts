import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { UserCenter } from '../../services/account/UserCenter'
import { Wallet } from '../../services/diamonds/Wallet'
import { ApiClient } from '../../services/requests/ApiClient'
import { NoAnswer } from '../../services/requests/ApiResponse'
import { Till } from './Till'

/** The server: what it has sold, and to whom it answers. */
let sold: string[]
let isSilent: boolean
const order = {
  async send() {
    sold.push(UserCenter.userId())
    if (isSilent) throw new NoAnswer()
  },
  // False, not undefined, while silent: undefined would send `Till` on to the diamond records.
  isThere: async () => !isSilent && sold.length > 0,
}

beforeEach(() => {
  sold = []
  isSilent = false
  vi.spyOn(ApiClient, 'doPostRequest').mockImplementation(async () => {
    if (isSilent) throw new NoAnswer()
    return { code: 0, data: { diamondCnt: 100 } as never }
  })
  UserCenter.didLogin({ userId: 'Ann' }, 'token')
})
afterEach(() => {
  UserCenter.logout()
  vi.restoreAllMocks()
})

test('two quick presses are one order', async () => {
  const till = new Till()
  // The first call sets `isBusy` before its first await, so the second already finds it set.
  expect(await Promise.all([till.spend('lamp', order), till.spend('lamp', order)])).toEqual([true, false])
  expect(sold).toEqual(['Ann'])
})

test('who leaves while the diamonds are counted orders nothing', async () => {
  const till = new Till()
  const spending = till.spend('lamp', order)
  till.end()
  expect([await spending, sold]).toEqual([false, []])
})

test('an order that nobody answered says nothing of the next user’s', async () => {
  const send = () => {
    isSilent = true
    return order.send()
  }
  expect(await new Till().spend('lamp', { ...order, send })).toBe(false)
  isSilent = false
  UserCenter.didLogin({ userId: 'Ben' }, 'another token')
  expect(await new Till().spend('lamp', order)).toBe(true)
  // Ann's sale makes `isThere` true for Ben as well. Had her unclear order counted as his, `spend`
  // would have returned true without sending, leaving only Ann here.
  expect(sold).toEqual(['Ann', 'Ben'])
})

test('an answer that was overtaken doesn’t change the balance, and another user’s isn’t money spent', () => {
  const [older, newer] = [Wallet.asking(), Wallet.asking()]
  newer(70)
  older(100)
  expect(Wallet.diamonds).toBe(70)
  const { spent } = Wallet
  UserCenter.didLogin({ userId: 'Ben' }, 'another token')
  Wallet.asking()(20)
  // Going from Ann's 70 to Ben's 20 must not count as 50 spent.
  expect([Wallet.diamonds, Wallet.spent]).toEqual([20, spent])
})

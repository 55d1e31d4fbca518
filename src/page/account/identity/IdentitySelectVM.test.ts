import { expect, onTestFinished, test, vi } from 'vitest'
import { nativeToast } from '../../../native/toast'
import { ApiClient } from '../../../services/requests/ApiClient'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { IdentitySelectVM } from './IdentitySelectVM'

vi.mock('../../../config/MarketConfig', async original => {
  const { MarketConfig } = await original<typeof import('../../../config/MarketConfig')>()
  return { MarketConfig: { ...MarketConfig, requiresRealNameAuth: true } }
})

test.each([
  ['a certified adult', { isCertified: true }, { isSaved: true, isAsked: false }],
  ['a child', { isCertified: true, age: 12 }, { isSaved: false, isAsked: true }],
  ['nobody knows whom', undefined, { isSaved: false, isAsked: false }],
])(
  'who chooses quicker than the servers answer is asked for their name only if it’s missing: %s',
  async (_who, user, seen) => {
    const told = vi.spyOn(nativeToast, 'show')
    const saved: unknown[] = []
    vi.spyOn(ApiClient, 'query').mockImplementation(async (path, params) => {
      if (!user) throw new NoAnswer()
      if (path === '/api/user/change') saved.push(params)
      return { code: 0, data: { ...user, audienceGender: 'male' } as never }
    })
    const page = new IdentitySelectVM()
    onTestFinished(page.start())
    page.select('female')
    const isSaved = await page.save()
    expect({ isSaved, isAsked: page.alert.isShown }).toEqual(seen)
    expect(saved).toEqual(isSaved ? [{ audienceGender: 'female' }] : [])
    expect(told).toHaveBeenCalledTimes(seen.isAsked ? 0 : 1)
  },
)

test('a saved choice is there at once when the page opens again', async () => {
  const data = { isCertified: true, audienceGender: 'male' }
  vi.spyOn(ApiClient, 'query').mockResolvedValue({ code: 0, data })
  const page = new IdentitySelectVM()
  const close = page.start()
  page.select('female')
  await page.save()
  close()
  expect(new IdentitySelectVM().selected).toBe('female')
})

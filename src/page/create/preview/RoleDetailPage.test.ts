import { expect, onTestFinished, test, vi } from 'vitest'
import { SECOND } from '../../../core/time'
import { ApiClient } from '../../../services/requests/ApiClient'
import { RoleDetailPage } from './RoleDetailPage'

test.each([
  ['that came at once is asked for again, as its server may have been behind', SECOND, 2],
  ['that takes long is waited for', 5 * SECOND, 1],
])('a preview %s', async (_case, answersAfter, times) => {
  vi.useFakeTimers()
  const ask = vi.spyOn(ApiClient, 'query').mockImplementation(async () => {
    await new Promise(resolve => setTimeout(resolve, answersAfter))
    return { code: 0, data: {} }
  })
  const page = new RoleDetailPage({ componentId: 'preview', characterNo: 'C1' })
  page.componentDidMount()
  onTestFinished(() => page.componentWillUnmount())
  await vi.advanceTimersByTimeAsync(10 * SECOND)
  expect(ask).toHaveBeenCalledTimes(times)
})

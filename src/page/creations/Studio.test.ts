import { expect, onTestFinished, test, vi } from 'vitest'
import { HOUR, MINUTE } from '../../core/time'
import { ApiClient } from '../../services/requests/ApiClient'
import { NoAnswer } from '../../services/requests/ApiResponse'
import { Studio } from './Studio'

test.each([
  ['nothing is known to be generated', false, 9],
  ['a selfie is being generated', true, 119],
])(
  'while requests fail, the status is polled as often as it matters: %s',
  async (_case, isOrdered, times) => {
    vi.useFakeTimers()
    const ask = vi.spyOn(ApiClient, 'query').mockRejectedValue(new NoAnswer())
    if (isOrdered) ask.mockResolvedValueOnce({ code: 200, data: { selfieGenerating: true } })
    const studio = new Studio({ model: { currentRoleId: 7, isLoggedIn: true } } as never, {} as never)
    onTestFinished(() => studio.end())
    void studio.querySelfieGenerateStatus()
    await vi.advanceTimersByTimeAsync(HOUR - MINUTE)
    expect(ask).toHaveBeenCalledTimes(times)
  },
)

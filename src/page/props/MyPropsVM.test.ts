import { expect, test, vi } from 'vitest'
import { ApiClient } from '../../services/requests/ApiClient'
import { NoAnswer } from '../../services/requests/ApiResponse'
import { MyPropsVM } from './MyPropsVM'

test('who can’t be told what they own isn’t told that it is nothing', async () => {
  const ask = vi.spyOn(ApiClient, 'query').mockRejectedValue(new NoAnswer())
  const page = new MyPropsVM()
  await page.props.load()
  expect([page.props.isFailed, page.hasNothing]).toEqual([true, false])
  ask.mockResolvedValue({ code: 0, data: {} })
  await page.props.load()
  expect(page.hasNothing).toBe(true)
})

import { expect, test, vi } from 'vitest'
import { ApiClient } from '../../../services/requests/ApiClient'
import { RoleMomentVM } from './RoleMomentVM'

test('what was known of a role is shown until the answer is there: her new name, or a locked diary once she is gone', async () => {
  const query = vi.spyOn(ApiClient, 'query')
  const named = (characterName: string) => [{ roleId: 1, characterName, likingDegree: { currentLevel: 12 } }]
  const visits = [
    { roleList: named('Old'), seen: ['Old', false] },
    { roleList: named('New'), seen: ['New', false] },
    { roleList: [], seen: ['', true] },
  ]
  let known: unknown[] = ['', true]
  for (const { roleList, seen } of visits) {
    query.mockResolvedValue({ code: 0, data: { roleList } as never })
    const page = new RoleMomentVM({ roleId: '1', toySn: 'phone' }, () => {})
    const shown = () => [page.roleName, page.isDiaryLocked]
    expect(shown()).toEqual(known)
    const end = page.start()
    await vi.waitFor(() => expect(shown()).toEqual(seen))
    end()
    known = seen
  }
})

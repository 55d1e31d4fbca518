import { expect, test, vi } from 'vitest'
import { ApiClient } from '../../../services/requests/ApiClient'
import { RoleMomentVM } from './RoleMomentVM'

test('what was known of a role gives way to the answer: to her new name, and to a locked diary once she is gone', async () => {
  const query = vi.spyOn(ApiClient, 'query')
  const named = (characterName: string) => [{ roleId: 1, characterName, likingDegree: { currentLevel: 12 } }]
  const visits = [
    { roleList: named('Old'), seen: ['Old', false] },
    { roleList: named('New'), seen: ['New', false] },
    { roleList: [], seen: ['', true] },
  ]
  for (const { roleList, seen } of visits) {
    query.mockResolvedValue({ code: 0, data: { roleList } as never })
    const page = new RoleMomentVM({ roleId: '1', toySn: 'phone' }, () => {})
    const end = page.start()
    await vi.waitFor(() => expect([page.roleName, page.isDiaryLocked]).toEqual(seen))
    end()
  }
})

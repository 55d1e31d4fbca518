import { configure } from 'mobx'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { MINUTE, SECOND } from '../../../core/time'
import { ApiClient } from '../../../services/requests/ApiClient'
import type { Moment } from './Moment'
import { RoleMomentVM } from './RoleMomentVM'

configure({ enforceActions: 'always' })

/** What the server has, newest first, and how long it takes to tell. */
let posts: Moment[]
let latency: number
const post = (id: number): Moment => ({
  id,
  libraryId: id,
  type: 2,
  currentLevel: 2,
  items: [{ url: `${id}.webp` }],
})

beforeEach(() => {
  vi.useFakeTimers()
  posts = [3, 2, 1].map(post)
  latency = 0
  vi.spyOn(ApiClient, 'doPostRequest').mockImplementation(async (url, params = {}) => {
    const { lastId, libraryId } = params as { lastId?: number; libraryId?: number }
    if (url.endsWith('deleteMoment')) posts = posts.filter(({ id }) => id !== libraryId)
    const data = url.endsWith('timelineV2') ? { momentList: lastId ? [] : posts } : { enabled: true }
    if (url.endsWith('timelineV2')) await new Promise(resolve => setTimeout(resolve, latency))
    return { code: 0, data: data as never }
  })
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

async function open() {
  const vm = new RoleMomentVM({ roleId: '1', toySn: 'phone' }, () => {})
  const end = vm.start()
  vm.setVisible(true)
  await vi.advanceTimersByTimeAsync(0)
  return { vm, end }
}

test('new moments turn no page of the open viewer', async () => {
  const { vm, end } = await open()
  vm.look(vm.lists.find(2)!, 0)
  posts = [post(4), ...posts]
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect(vm.lists.moments.rows).toHaveLength(4)
  expect(vm.medias[vm.preview!.curIndex]).toMatchObject({ momentId: 2 })
  end()
})

test('a deleted moment doesn’t return with an answer from before', async () => {
  const { vm, end } = await open()
  latency = SECOND
  await vi.advanceTimersByTimeAsync(20 * SECOND)
  vm.askToDelete(vm.lists.find(3))
  vm.alert.onAlertConfirm()
  await vi.advanceTimersByTimeAsync(2 * SECOND)
  expect(vm.lists.moments.rows.map(({ id }) => id)).toEqual([2, 1])
  end()
})

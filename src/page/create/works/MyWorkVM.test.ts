import { autorun } from 'mobx'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { EditorStory } from '../../../../sandbox/testing/EditorStory'
import { madeRole } from '../../../../sandbox/testing/madeRole'
import { appEvents } from '../../../core/AppEvents'
import { MINUTE, SECOND } from '../../../core/time'
import { noteChange } from '../../../services/RecentWrite'
import { ApiClient } from '../../../services/requests/ApiClient'
import { PublishStatus } from '../../../services/roles/RoleCreateEnums'
import { canBeDeleted } from '../../../services/roles/works'
import { MyWorkVM } from './MyWorkVM'

const LIST = '/api/character/getSelfCharacterList'

let story: EditorStory
let page: MyWorkVM
beforeEach(async () => {
  story = await EditorStory.begin()
  story.user.works = [
    madeRole('Juniper', 1),
    { ...madeRole('Sorrel', 2), out: undefined, isClosed: false, expert: { steps: {} } },
  ]
  page = new MyWorkVM()
  const end = page.start()
  await story.pass()
  return end
})

const numbers = () => page.works.rows.map(({ characterNo }) => characterNo)

test('a deleted role leaves the list, also if the list can’t be loaded anew', async () => {
  page.rowSelection.toggle()
  page.onWork(page.works.rows.find(({ characterNo }) => characterNo === 'U1')!)
  story.sandbox.trouble.refuse(LIST, 500)
  await page.deleteSelected()
  expect(numbers()).toEqual(['U2'])
})

test('after a deletion the next page can be had, though the server still lists the deleted role', async () => {
  story.user.works = Array.from({ length: 25 }, (_, at) => madeRole('Juniper', at))
  await page.works.refresh()
  page.rowSelection.toggle()
  page.onWork(page.works.rows[0]!)
  story.sandbox.trouble.habits = ['behind']
  await page.deleteSelected()
  await page.works.loadMore()
  expect(page.works.rows).toHaveLength(24)
})

test('other screens drop a deleted role, but none whose draft alone was deleted', async () => {
  const deleted = vi.fn()
  onTestFinished(appEvents.on('ROLE_DELETED', deleted))
  page.rowSelection.toggle()
  for (const work of page.works.rows) page.onWork(work)
  await page.deleteSelected()
  expect(numbers()).toEqual([])
  expect(deleted.mock.calls).toEqual([[{ characterNo: 'U1' }]])
})

test('who deletes the draft of a published role keeps the role', async () => {
  story.user.works![1]!.out = madeRole('Sorrel', 2).out
  await page.works.refresh()
  page.rowSelection.toggle()
  page.onWork(page.works.rows.find(({ publishStatus }) => publishStatus === PublishStatus.Draft)!)
  await page.deleteSelected()
  expect(numbers().sort()).toEqual(['U1', 'U2'])
})

test('a draft that another phone has sent off isn’t called deleted when the server refuses to delete it', async () => {
  page.rowSelection.toggle()
  page.onWork(page.works.rows.find(({ characterNo }) => characterNo === 'U2')!)
  const { out } = madeRole('Sorrel', 2)
  Object.assign(story.user.works![1]!, { isClosed: true, out: { ...out, readyAt: Number.POSITIVE_INFINITY } })
  story.sandbox.trouble.refuse('/api/character/batchDeleteCharacter', 4711, 'It is being generated.')
  await page.deleteSelected()
  expect(story.toasts).toEqual(['It is being generated.'])
})

test('on a slow line, too, each tab shows its own roles', async () => {
  story.sandbox.trouble.latency = 2000
  page.onTab(PublishStatus.Draft)
  expect(numbers()).toEqual(['U2'])
  page.onTab(PublishStatus.All)
  expect(numbers().sort()).toEqual(['U1', 'U2'])
  page.onTab(PublishStatus.Draft)
  page.rowSelection.toggle()
  page.onWork(page.works.rows[0]!)
  const deleting = page.deleteSelected()
  await story.pass(5000)
  await deleting
  page.onTab(PublishStatus.All)
  expect(numbers()).toEqual(['U1'])
})

test('on a slow line, nothing is deleted that the open tab doesn’t show', async () => {
  page.onTab(PublishStatus.Draft)
  await story.pass()
  page.rowSelection.toggle()
  story.sandbox.trouble.latency = 2000
  // Roles may have changed on another page: the rows of this tab stay until the server has answered.
  page.reappeared()
  page.onTab(PublishStatus.Published)
  page.onWork(page.works.rows.find(({ characterNo }) => characterNo === 'U2')!)
  await story.pass(5000)
  expect(numbers()).toEqual(['U1'])
  page.onWork(page.works.rows[0]!)
  const deleting = page.deleteSelected()
  await story.pass(5000)
  await deleting
  expect(story.user.works!.map(({ characterNo }) => characterNo)).toEqual(['U2'])
})

test.each(['0', '2'])(
  'a role whose state arrives as the text "%s" can be chosen for deletion',
  async publishStatus => {
    const data = { resultList: [{ characterNo: 'U3', publishStatus }] }
    vi.spyOn(ApiClient, 'query').mockResolvedValue({ code: 0, data })
    await page.works.replace()
    expect(page.works.rows.map(canBeDeleted)).toEqual([true])
  },
)

test.each([
  ['within a minute', () => story.pass(MINUTE + SECOND)],
  ['when the user returns', () => story.away(40 * SECOND)],
])(
  'a role far down that was being generated becomes a published one %s, and no row moves',
  async (_when, wait) => {
    story.user.works = Array.from({ length: 50 }, (_, id) => madeRole(`Role ${id}`, id + 1))
    story.user.works[0]!.out!.readyAt = Date.now() + 30 * SECOND
    await page.works.refresh()
    await page.works.loadMore()
    await page.works.loadMore()
    const states = () => page.works.rows.map(({ publishStatus }) => publishStatus)
    const [before, lengths] = [numbers(), new Set<number>()]
    expect([before.length, states().includes(PublishStatus.Generating)]).toEqual([50, true])
    onTestFinished(autorun(() => lengths.add(page.works.rows.length)))
    await wait()
    expect([numbers(), [...lengths], new Set(states())]).toEqual([
      before,
      [50],
      new Set([PublishStatus.Published]),
    ])
  },
)

test('who returns to the list finds what another phone has made', async () => {
  await story.pass(5 * SECOND)
  story.user.works!.push(madeRole('Rowan', 3))
  await story.away(MINUTE)
  expect(numbers()).toContain('U3')
})

test('a role that was just sent off stops being a draft, though the server that is asked is behind', async () => {
  const { records, trouble } = story.sandbox
  trouble.habits = ['behind']
  records.changing()
  Object.assign(story.user.works![1]!, { isClosed: true, out: madeRole().out })
  records.changed()
  noteChange()
  page.reappeared()
  await story.pass(4 * SECOND)
  expect(page.works.rows.every(({ publishStatus }) => publishStatus === PublishStatus.Published)).toBe(true)
})

test('who comes back to the list sees pictures load again only where a role has changed', async () => {
  const [one, other] = [madeRole('Juniper', 1), madeRole('Sorrel', 2)]
  other.out!.portrait = 'girl/outfit-2/portrait.webp'
  story.user.works = [one, other]
  await page.works.reloadAll()
  const picture = (number: string) =>
    page.works.rows.find(({ characterNo }) => characterNo === number)!.appImageUrl
  const shown = [picture('U1'), picture('U2')]
  // A redrawn picture may have the same address.
  other.changedAt = Date.now()
  page.reappeared()
  await story.pass()
  expect([picture('U1'), picture('U2')]).toEqual([shown[0], expect.not.stringContaining(shown[1]!)])
})

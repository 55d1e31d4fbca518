import { expect, onTestFinished, test, vi } from 'vitest'
import { EditorStory } from '../../../sandbox/testing/EditorStory'
import { appEvents } from '../../core/AppEvents'
import { Scope } from '../../core/Scope'
import { HOUR, SECOND } from '../../core/time'
import { parseHistoryPhotos } from '../../services/chat/chatPhotoMessage'
import { ApiClient } from '../../services/requests/ApiClient'
import { ChatHistoryVM } from './ChatHistoryVM'

test('the history ends when all rounds are here, also after pages that were short or came back empty', async () => {
  const rounds = Array.from({ length: 45 }, (_, index) => ({ createTime: 2000 - index, input: 'Hi' }))
  const pages = { 1: rounds.slice(0, 18), 2: rounds.slice(18, 38), 3: rounds.slice(38) }
  let isEmpty = true
  vi.spyOn(ApiClient, 'query').mockImplementation(async (_path, params) => {
    const page = params?.pageNum as keyof typeof pages
    const resultList = page === 2 && isEmpty ? [] : pages[page]
    if (page === 2) isEmpty = false
    return { code: 0, data: { resultList, total: rounds.length } as never }
  })
  const history = new ChatHistoryVM({ userId: 7, roleId: 1 })
  history.start()
  await vi.waitFor(() => expect(history.rounds.canLoadMore).toBe(true))
  while (history.rounds.canLoadMore) await history.rounds.loadMore()
  expect(history.rounds).toMatchObject({ rows: rounds, hasMore: false })
})

test('photos can be opened in a history to which the user returns after hours', async () => {
  const story = await EditorStory.begin()
  const { storage, trouble } = story.sandbox
  trouble.habits = ['expiring']
  storage.write('me.jpg', new Uint8Array(1))
  const round = { role: 101, said: 'Look', photo: 'me.jpg', answered: 'Nice', line: 'hello' }
  story.user.rounds = Array.from({ length: 30 }, (_, at) => ({ ...round, at, id: `${at}` }))
  const history = new ChatHistoryVM({ userId: story.user.id, roleId: 101 })
  onTestFinished(history.start())
  await story.pass()
  await history.rounds.loadMore()
  await story.away(3 * HOUR)
  const photos = history.rounds.rows.flatMap(parseHistoryPhotos)
  const answers = await Promise.all(photos.map(({ url }) => fetch(url)))
  expect(answers.map(({ status }) => status)).toEqual(photos.map(() => 200))
  expect(photos).toHaveLength(30)
})

test('a history has no gap when the user returns twice while its addresses are renewed', async () => {
  vi.useFakeTimers()
  const said = Array.from({ length: 100 }, (_, at) => `${at}`)
  vi.spyOn(ApiClient, 'query').mockImplementation(async (_path, { pageNum } = {}) => {
    await new Scope().pause(300)
    const begins = (Number(pageNum) - 1) * 20
    const url = `https://media/me.jpg?Signature=${Math.random()}&Expires=${(Date.now() + HOUR) / SECOND}`
    const resultList = said.slice(begins, begins + 20).map(input => ({ input, inputMediaList: [{ url }] }))
    return { code: 200, data: { resultList, total: said.length } as never }
  })
  const history = new ChatHistoryVM({ userId: 7, roleId: 1 })
  onTestFinished(history.start())
  const more = async () => {
    void history.rounds.loadMore()
    await vi.advanceTimersByTimeAsync(SECOND)
  }
  await vi.advanceTimersByTimeAsync(SECOND)
  await more()
  await more()
  vi.setSystemTime(Date.now() + 3 * HOUR)
  appEvents.emit('APP_STATE_CHANGE', 'active')
  await vi.advanceTimersByTimeAsync(100)
  appEvents.emit('APP_STATE_CHANGE', 'active')
  await vi.advanceTimersByTimeAsync(5 * SECOND)
  while (history.rounds.canLoadMore) await more()
  expect(history.rounds.rows.map(({ input }) => input)).toEqual(said)
})

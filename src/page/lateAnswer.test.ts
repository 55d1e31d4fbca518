import { expect, test, vi } from 'vitest'
import { EditorStory } from '../../sandbox/testing/EditorStory'
import { SECOND } from '../core/time'
import { ApiClient } from '../services/requests/ApiClient'

/** Answers two requests for `path`: the first with `old`, but only once the returned function is called. */
function answerLate(path: string, old: unknown, now: unknown) {
  const ask = ApiClient.doPostRequest.bind(ApiClient)
  const held = Promise.withResolvers<void>()
  let isFirst = true
  vi.spyOn(ApiClient, 'doPostRequest').mockImplementation(async (url, ...rest) => {
    if (url !== path) return ask(url, ...rest)
    if (!isFirst) return { code: 0, data: now as never }
    isFirst = false
    await held.promise
    return { code: 0, data: old as never }
  })
  return held.resolve
}

test('a voice that was just made stays in the picker, though an older answer comes after it', async () => {
  const story = await EditorStory.begin()
  const { voices } = await story.open()
  const answer = answerLate('/api/badge/cloneVoice/list', [], [{ ttsValue: 'mine' }])
  void voices.loadClones()
  await voices.loadClones()
  answer()
  await story.pass(SECOND)
  expect(voices.cloneVoiceList).toHaveLength(1)
})

import { expect, onTestFinished, test, vi } from 'vitest'
import { EditorStory } from '../../../sandbox/testing/EditorStory'
import { SECOND } from '../../core/time'
import { ApiClient } from '../requests/ApiClient'
import { changeUser, userRecord } from './fetchUser'

test('screens share what is known of the user, and the next session knows nothing of it', async () => {
  const story = await EditorStory.begin()
  onTestFinished(userRecord().start())
  await story.pass(SECOND)
  expect(userRecord().value).toMatchObject({ name: story.user.name })
  story.another()
  expect(userRecord().value).toBeUndefined()
})

test.each([
  ['name', { success: true }, true],
  ['name', { success: false }, false],
  ['avatar', {}, false],
  ['audienceGender', {}, true],
] as const)('a new %s is saved if the servers answer so: %o, %s', async (field, data, isSaved) => {
  vi.spyOn(ApiClient, 'mutate').mockResolvedValue({ code: 0, data })
  expect(await changeUser(field, 'new')).toBe(isSaved)
})

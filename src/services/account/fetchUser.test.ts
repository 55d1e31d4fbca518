import { expect, onTestFinished, test } from 'vitest'
import { EditorStory } from '../../../sandbox/testing/EditorStory'
import { SECOND } from '../../core/time'
import { userRecord } from './fetchUser'

test('screens share what is known of the user, and the next session knows nothing of it', async () => {
  const story = await EditorStory.begin()
  onTestFinished(userRecord().start())
  await story.pass(SECOND)
  expect(userRecord().value).toMatchObject({ name: story.user.name })
  story.another()
  expect(userRecord().value).toBeUndefined()
})

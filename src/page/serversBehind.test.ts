import { expect, onTestFinished, test } from 'vitest'
import { EditorStory } from '../../sandbox/testing/EditorStory'
import { world } from '../../sandbox/world/world'
import { MINUTE, SECOND } from '../core/time'
import { MomentPushSettings } from '../services/MomentPushSettings'

async function open<Page extends { start(): () => void }>(story: EditorStory, page: Page) {
  onTestFinished(page.start())
  await story.pass(5 * SECOND)
  return page
}

test('a switch for notifications stays as it was set, though the server that is asked is behind', async () => {
  const story = await EditorStory.begin({ world, pace: 1 })
  const push = await open(story, new MomentPushSettings())
  const before = push.isOn
  story.sandbox.trouble.habits = ['behind']
  void push.toggle(!before)
  await story.pass(MINUTE)
  expect([before, push.isOn]).toEqual([true, false])
})

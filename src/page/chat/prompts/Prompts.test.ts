import { afterEach, beforeEach, expect, test } from 'vitest'
import { UserCenter } from '../../../services/UserCenter'
import { HomeStory } from '../testing/HomeStory'

let story: HomeStory
beforeEach(async () => {
  story = new HomeStory()
  UserCenter.didLogin({ userId: story.server.user }, 'token')
  story.server.answers.timelineUnreadCount = () => ({ unreadCount: 150 })
  await story.talkingTo(1)
})
afterEach(() => story.end())

test('the badge counts the moments of the role on screen: without an answer it stays, for another role it goes', async () => {
  const { model, prompts } = story.home
  expect(model.momentBadgeText).toBe('99+')
  story.server.answers.timelineUnreadCount = () => {
    throw new Error('offline')
  }
  await prompts.fetchMomentUnreadCount()
  expect(model.momentBadgeText).toBe('99+')
  await story.bind(2)
  expect(model.momentBadgeText).toBe('')
})

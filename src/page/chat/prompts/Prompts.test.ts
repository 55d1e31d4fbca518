import { runInAction } from 'mobx'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Router } from '../../../navigation/Router'
import { UserCenter } from '../../../services/account/UserCenter'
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
  const { prompts } = story.home
  expect(prompts.momentBadgeText).toBe('99+')
  story.server.answers.timelineUnreadCount = () => {
    throw new Error('offline')
  }
  await prompts.fetchMomentUnreadCount()
  // Not counted: the home screen asks again once the phone is online.
  expect([prompts.momentBadgeText, prompts.isCountFresh]).toEqual(['99+', false])
  await story.bind(2)
  expect(prompts.momentBadgeText).toBe('')
})

test('a role’s question, and a gift that is looked at, leave with the session', async () => {
  const { prompts, login } = story.home
  runInAction(() => {
    prompts.push.showPushPermissionModal = true
    login.imageAlertUrl = 'https://media/gift'
  })
  UserCenter.logout()
  await story.settle()
  expect([prompts.push.showPushPermissionModal, login.imageAlertUrl]).toEqual([false, ''])
})

test('who opens the moments has seen them, whatever a count says that was on its way', async () => {
  const { prompts } = story.home
  const counted = Promise.withResolvers<object>()
  story.server.answers.timelineUnreadCount = () => counted.promise
  void prompts.fetchMomentUnreadCount()
  await story.settle()
  vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
  prompts.onPressRoleMoment()
  counted.resolve({ unreadCount: 150 })
  await story.settle()
  expect(prompts.momentBadgeText).toBe('')
})

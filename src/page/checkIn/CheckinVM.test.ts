import { runInAction } from 'mobx'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { t } from '../../i18n/KeyedI18n'
import { nativeToast } from '../../native/toast'
import { UserCenter } from '../../services/account/UserCenter'
import { Wallet } from '../../services/diamonds/Wallet'
import { PushService } from '../../services/PushService'
import { NoAnswer } from '../../services/requests/ApiResponse'
import { HomeStory } from '../chat/testing/HomeStory'
import { ACCOUNT } from '../chat/testing/SilentServer'

let story: HomeStory
let today: string
beforeEach(async () => {
  story = new HomeStory()
  today = 'monday'
  UserCenter.didLogin({ userId: ACCOUNT }, 'token')
  story.server.answers.status = () => ({ available: true, canClaimToday: true, todayReward: 20, today })
  await story.talkingTo(1)
})
afterEach(() => story.end())

test('the board comes once a day by itself, and whenever it is asked for', async () => {
  const { checkinVM } = story.home
  const comeBack = async () => {
    await story.emit('APP_STATE_CHANGE', 'background')
    await story.emit('APP_STATE_CHANGE', 'active')
    return checkinVM.visible
  }
  expect(checkinVM.visible).toBe(true)
  checkinVM.close()
  expect(await comeBack()).toBe(false)
  today = 'tuesday'
  expect(await comeBack()).toBe(true)
  checkinVM.close()
  await checkinVM.openFromEntry()
  expect(checkinVM.visible).toBe(true)
})

test('a board that was left open over midnight offers the new day’s reward, and doesn’t come again that day', async () => {
  const { checkinVM } = story.home
  const comeBack = async () => {
    await story.emit('APP_STATE_CHANGE', 'background')
    await story.emit('APP_STATE_CHANGE', 'active')
    return [checkinVM.visible, checkinVM.canClaimToday]
  }
  story.server.answers.claim = () => ({ success: true, status: { available: true, today } })
  await checkinVM.claimToday()
  expect([checkinVM.visible, checkinVM.canClaimToday]).toEqual([true, false])
  today = 'tuesday'
  expect(await comeBack()).toEqual([true, true])
  checkinVM.close()
  expect(await comeBack()).toEqual([false, true])
})

test('what nobody asked for waits until nothing lies over the scene, and doesn’t come at once', async () => {
  const { checkinVM, composer, prompts, round } = story.home
  checkinVM.close()
  vi.spyOn(PushService, 'checkPermissionStatus').mockResolvedValue('denied')
  composer.openInputBar()
  runInAction(() => Object.assign(round, { hasUserSpoken: true, ttsReplyEnded: true }))
  today = 'tuesday'
  await Promise.all([checkinVM.homeEntered(), prompts.push.checkAndShowPushPermissionOnStoryboard()])
  const shown = () => [checkinVM.visible && 'board', prompts.push.showPushPermissionModal && 'question']
  expect(shown()).toEqual([false, false])
  composer.closeInputBar()
  expect(shown()).toEqual(['board', false])
  checkinVM.close()
  expect(shown()).toEqual([false, 'question'])
})

test.each<[string, (home: HomeStory['home']) => void]>([
  [
    'the photo that was tapped',
    ({ photoPill }) => {
      photoPill.pushed({ photoId: 3 })
      photoPill.onPressChatPhotoPill()
    },
  ],
  [
    'an alert',
    ({ composer, sharedAlert }) => {
      composer.closeInputBar()
      sharedAlert.promptDiamonds()
    },
  ],
])('the board doesn’t open over %s at the same moment', async (_case, open) => {
  const { checkinVM, composer } = story.home
  checkinVM.close()
  composer.openInputBar()
  today = 'tuesday'
  await checkinVM.homeEntered()
  runInAction(() => open(story.home))
  expect(checkinVM.visible).toBe(false)
})

test.each(['told', 'asked for', 'unknown'])('a reward is claimed once; the new status is %s', async how => {
  const { checkinVM } = story.home
  const status = { available: true, canClaimToday: false, today }
  story.server.answers.claim = () => {
    story.server.answers.status = () => {
      if (how === 'unknown') throw new NoAnswer()
      return status
    }
    return { success: true, diamondAmount: 20, ...(how === 'told' && { status }) }
  }
  void checkinVM.claimToday()
  await Promise.all([checkinVM.claimToday(), story.settle()])
  expect(story.server.asked('claim')).toHaveLength(1)
  expect([checkinVM.canClaimToday, checkinVM.visible, checkinVM.claiming]).toEqual([false, true, false])
})

test('a reward whose answer gets lost is told and counted, and isn’t offered again', async () => {
  const { checkinVM } = story.home
  const { answers } = story.server
  answers.show = () => ({ diamondCnt: 5 })
  answers.claim = () => {
    answers.show = () => ({ diamondCnt: 25 })
    const days = [{ day: 1, status: 'claimed' }]
    answers.status = () => ({ available: true, canClaimToday: false, todayReward: 20, currentDay: 1, days })
    throw new NoAnswer()
  }
  const said = vi.spyOn(nativeToast, 'show')
  await checkinVM.claimToday()
  await story.settle()
  expect([Wallet.balance, checkinVM.canClaimToday, checkinVM.claiming]).toEqual([25, false, false])
  const message = t('chat.toast.check_in_successful_you_got', { values: { amount: 20 } })
  expect(said.mock.calls).toMatchObject([[{ message }]])
})

test('a claim that never arrived isn’t taken for yesterday’s, and can be made again', async () => {
  const { checkinVM } = story.home
  const days = [
    { day: 1, status: 'claimed' },
    { day: 2, status: 'claimable' },
  ]
  story.server.answers.status = () => ({ available: true, canClaimToday: true, currentDay: 2, days, today })
  story.server.answers.claim = () => {
    throw new NoAnswer()
  }
  const said = vi.spyOn(nativeToast, 'show')
  void checkinVM.claimToday()
  await story.pass(60_000)
  expect(said.mock.calls).toMatchObject([[{ message: '请求失败，请稍后重试' }]])
  expect([checkinVM.canClaimToday, checkinVM.claiming]).toEqual([true, false])
})

test('an answer for who has left fills nobody else’s board', async () => {
  const { home } = story
  home.checkinVM.close()
  const late = Promise.withResolvers<unknown>()
  story.server.answers.status = () => late.promise
  void home.checkinVM.openFromEntry()
  UserCenter.logout()
  await story.settle()
  late.resolve({ available: true, today: 'wednesday' })
  await story.settle()
  const { status, visible, showEntry } = home.checkinVM
  expect([status, visible, showEntry]).toEqual([null, false, false])
})

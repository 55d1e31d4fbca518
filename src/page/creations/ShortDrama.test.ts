import { runInAction } from 'mobx'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { UserCenter } from '../../services/account/UserCenter'
import { Refusal } from '../../services/requests/ApiResponse'
import { HomeStory } from '../chat/testing/HomeStory'

const APPLY = 'apply'
const PRECHECK = 'lastVoice'

let story: HomeStory
beforeEach(async () => {
  story = new HomeStory()
  story.server.answers.ttsVoiceList = () => ({
    resultList: [
      { ttsValue: 'deep', gender: 1 },
      { ttsValue: 'bright', gender: 2 },
    ],
  })
  story.server.answers.list = () => [{ id: 9, ttsValue: 'mine' }]
  story.server.answers.getUserInfo = () => ({ audienceGender: 'female' })
  await story.talkingTo(1)
})
afterEach(() => story.end())

const prices = [1, 2, 3].map(durationMin => ({ durationMin, diamond: durationMin * 100 }))
async function openSheet(precheck: object = {}) {
  story.server.answers[PRECHECK] = () => ({
    precheckAggregated: true,
    shortDramaCosts: prices,
    chatRoundCount: 150,
    ...precheck,
  })
  story.home.creations.shortDrama.onShortDramaPress()
  await story.settle()
  return story.home.creations.shortDrama
}
const order = async () => {
  const ordered = story.home.creations.shortDrama.onGenerateShortDrama()
  await story.settle()
  return ordered
}

test('the length is bounded by what the two have said', async () => {
  const drama = await openSheet()
  drama.setShortDramaDuration(2)
  expect(drama.shortDramaDuration).toBe(2)
  drama.setShortDramaDuration(3)
  expect(drama.shortDramaDuration).toBe(2)
})

test('a count that is no number is asked for, and prices too', async () => {
  story.server.answers.page = () => ({ total: 60 })
  story.server.answers.generateDiamondCost = () => ({
    shortDrama: [
      { durationMin: 1, diamond: '0' },
      { durationMin: 2, diamond: 'abc' },
      { durationMin: 4, diamond: 1 },
    ],
  })
  const drama = await openSheet({ chatRoundCount: '75', shortDramaCosts: undefined })
  expect(drama).toMatchObject({ shortDramaRoundCount: 60, shortDramaPrecheckError: false })
  expect(story.home.creations.prices.shortDramaPrices).toEqual({ 1: 0 })
})

test('prices that the server left out are asked for again by a retry', async () => {
  const drama = await openSheet({ shortDramaCosts: undefined })
  expect(drama.shortDramaPrecheckError).toBe(true)
  story.server.answers.generateDiamondCost = () => ({ shortDrama: prices })
  drama.retryShortDramaPrecheck()
  await story.settle()
  expect(drama).toMatchObject({ shortDramaPrecheckError: false, shortDramaDuration: 1 })
})

test.each([
  ['like the user’s own, which has changed since the sign-in', {}, 'bright'],
  ['that of the last drama', { voiceSource: 2, voiceId: '9' }, 'mine'],
])('the voice is %s', async (_case, last, ttsValue) => {
  UserCenter.updateUserInfo({ audienceGender: 'male' })
  await openSheet(last)
  expect(story.home.creations.shortDrama.voices.shortDramaVoice).toMatchObject({ ttsValue })
})

test('the voices are there although the user’s record is slow; that of the sign-in suggests one', async () => {
  UserCenter.updateUserInfo({ audienceGender: 'male' })
  story.server.answers.getUserInfo = () => new Promise(() => {})
  const { voices } = await openSheet()
  await story.pass(3000)
  expect(voices.shortDramaVoice).toMatchObject({ ttsValue: 'deep' })
})

test('an order names voice and picture of the user, unless the user is the camera', async () => {
  const drama = await openSheet({ voiceSource: 2, voiceId: 9 })
  expect(await order()).toBe(false)
  runInAction(() => (story.home.creations.studio.selectedUserPhotoId = 'me'))
  expect(await order()).toBe(true)
  drama.onShortDramaGenerateSuccess()
  await openSheet()
  drama.setShortDramaPerspective('user_pov')
  drama.setShortDramaOrientation('portrait')
  expect(await order()).toBe(true)
  const common = { roleId: 1, deviceSn: 'VAPP1', durationMin: 1, costDiamond: 100 }
  expect(story.server.asked(APPLY)).toEqual([
    {
      ...common,
      userId: 5,
      aspectRatio: 2,
      cameraPerspective: 'standard',
      voiceSource: 2,
      voiceId: 9,
      photoId: 'me',
    },
    { ...common, userId: 5, aspectRatio: 1, cameraPerspective: 'user_pov' },
  ])
})

test('a refused order can be repeated; one whose sheet was closed counts for nothing', async () => {
  const drama = await openSheet()
  drama.setShortDramaPerspective('user_pov')
  story.server.answers[APPLY] = () => {
    throw new Refusal({ code: 2046, message: 'poor' })
  }
  story.server.answers.generateDiamondCost = () => new Promise(() => {})
  expect(await order()).toBe(false)
  expect(story.home.sharedAlert.isShown).toBe(true)
  expect(drama.pricedLengths).toEqual([1, 2, 3])
  expect(drama.shortDramaSubmitting).toBe(false)
  const late = Promise.withResolvers<void>()
  story.server.answers[APPLY] = () => late.promise
  const ordered = drama.onGenerateShortDrama()
  drama.closeShortDramaModal()
  late.resolve()
  expect(await ordered).toBe(false)
})

import { expect, onTestFinished, test, vi } from 'vitest'
import { EditorStory } from '../../../../sandbox/testing/EditorStory'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { appEvents } from '../../../core/AppEvents'
import { SECOND } from '../../../core/time'
import { Router } from '../../../navigation/Router'
import { DeviceListService } from '../../../services/devices/DeviceListService'
import { LoadingManager } from '../../../services/LoadingManager'
import { ApiClient } from '../../../services/requests/ApiClient'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { offerOf } from './offerOf'
import { RoleDetailNewVM } from './RoleDetailNewVM'
import { Unlocking } from './Unlocking'

test('who chooses how to pay keeps the ways while they are asked for anew, and when that fails, but pays no other price', async () => {
  const offer = { showPopup: true, options: [{ optionKey: 'card' }, { optionKey: 'diamonds' }] }
  const ask = vi.spyOn(ApiClient, 'query').mockResolvedValue({ code: 0, data: offer })
  vi.spyOn(DeviceListService, 'getVirtualToySn').mockReturnValue('phone')
  const page = {
    roleId: 1,
    characterNo: 'C1',
    baseUnlockPrice: 120,
    detailData: {},
    alert: new ScreenAlert('RoleDetailNewPage'),
    loading: new LoadingManager(),
    reqDetail: async () => {},
    leave() {},
  }
  const unlocking = new Unlocking(page)
  await unlocking.onRoleAdd()
  const late = Promise.withResolvers<never>()
  ask.mockReturnValue(late.promise)
  const asked = unlocking.reqUnlockMethods()
  expect([unlocking.isChoosing, unlocking.options]).toEqual([true, offer.options])
  late.reject(new NoAnswer())
  await asked
  expect(unlocking.options).toEqual(offer.options)
  page.baseUnlockPrice = 300
  ask.mockReset().mockResolvedValue({ code: 0, data: offer })
  await unlocking.onUnlockMethodConfirm({ optionKey: 'diamonds', optionType: 2 })
  expect(ask).not.toHaveBeenCalled()
  // The next press shows the new price.
  await unlocking.onRoleAdd()
  expect(ask.mock.calls.map(([, body]) => body)).toEqual([{ roleId: 1, rolePrice: 300 }])
  expect(unlocking.isChoosing).toBe(true)
})

test('a role that was just unlocked isn’t offered once more by a server that is behind', async () => {
  vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
  const story = await EditorStory.begin()
  const page = new RoleDetailNewVM({ characterNo: 'C103', roleId: 103 }, () => {})
  onTestFinished(page.start())
  await story.pass(SECOND)
  story.sandbox.trouble.habits = ['behind']
  const offers = [offerOf(page.detailData)]
  await page.unlocking.onRoleAdd()
  for (const time of [0, 2 * SECOND, 2 * SECOND]) {
    await story.pass(time)
    offers.push(offerOf(page.detailData))
  }
  expect(offers).toEqual(['unlock', 'chat', 'chat', 'chat'])
  Object.assign(story.user, { unlocked: [] })
  story.sandbox.trouble.habits = []
  await page.reqDetail()
  expect(offerOf(page.detailData)).toBe('unlock')
})

test('who can’t pay for a role doesn’t have it in any list', async () => {
  const story = await EditorStory.begin()
  story.user.diamonds = 0
  const page = new RoleDetailNewVM({ characterNo: 'C103', roleId: 103 }, () => {})
  onTestFinished(page.start())
  await story.pass(SECOND)
  const unlocked = vi.fn()
  onTestFinished(appEvents.on('ROLE_UNLOCK_SUCCESS', unlocked))
  await page.unlocking.onRoleAdd()
  await story.pass(SECOND)
  expect([offerOf(page.detailData), unlocked.mock.calls]).toEqual(['unlock', []])
})

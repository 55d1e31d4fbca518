import { runInAction } from 'mobx'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { appEvents } from '../../../core/AppEvents'
import { nativeToast } from '../../../native/toast'
import { UserCenter } from '../../../services/account/UserCenter'
import { DeviceListService, type UserToyDevice } from '../../../services/devices/DeviceListService'
import { NoAnswer, Refusal } from '../../../services/requests/ApiResponse'
import * as Toast from '../../../services/Toast'
import { HomeStory } from '../../chat/testing/HomeStory'
import { RoleSettingNewVM } from '../../role/settings/RoleSettingNewVM'

vi.mock('../../../config/MarketConfig', async original => {
  const { MarketConfig } = await original<typeof import('../../../config/MarketConfig')>()
  return { MarketConfig: { ...MarketConfig, supportsHardwareDevice: true } }
})

const LIST = 'queryList'

let story: HomeStory
const badge = { toySn: 'B1', userToyId: 11, name: 'Shelf' }
const phone = { toySn: 'VAPP1', userToyId: 12, flag: 'virtual_app' }
const other = { toySn: 'B2', userToyId: 14, name: 'Bag' }

beforeEach(async () => {
  story = new HomeStory()
  UserCenter.didLogin({ userId: story.server.user }, 'token')
  story.server.answers[LIST] = () => ({ dataList: [phone, badge] })
  await story.talkingTo(1)
})
afterEach(() => story.end())

test('the role goes to the chosen badge; a refusal leaves the choice open', async () => {
  const { badges } = story.home
  story.server.answers[LIST] = () => ({ dataList: [phone, other, badge] })
  await badges.fetchDeviceList()
  badges.openDeviceSelector()
  expect(badges.selectedDevice).toEqual(other)
  badges.onDeviceSelected(badges.deviceList[1]!)
  story.server.answers.bindRole = () => {
    throw new NoAnswer({ code: 500, message: 'busy' })
  }
  await badges.onDeviceConfirm()
  expect(badges).toMatchObject({ showDeviceSelector: true, deviceSelectorSubmitting: false })
  delete story.server.answers.bindRole
  // Another phone binds the badge anew.
  story.server.answers[LIST] = () => ({ dataList: [phone, other, { ...badge, userToyId: 13 }] })
  await badges.fetchDeviceList()
  await badges.onDeviceConfirm()
  expect(story.server.asked('activate')).toMatchObject([{ userToyId: 13, activateRoleId: 1 }])
  expect(badges).toMatchObject({ showDeviceSelector: false, selectedDevice: undefined })
})

test('a badge that another phone has unbound is offered only until it refuses the role', async () => {
  const { badges } = story.home
  story.server.answers[LIST] = () => ({ dataList: [phone, badge, other] })
  await badges.fetchDeviceList()
  badges.openDeviceSelector()
  story.server.answers[LIST] = () => ({ dataList: [phone, other] })
  story.server.answers.activate = () => {
    throw new Refusal({ code: 404, message: 'Not yours' })
  }
  await badges.onDeviceConfirm()
  await vi.waitFor(() => expect(badges.deviceList).toEqual([other]))
  expect(badges).toMatchObject({ showDeviceSelector: true, selectedDevice: undefined })
})

test('a new badge is named, and greets with its picture', async () => {
  const { badges } = story.home
  story.server.answers.queryToyFirstBindConfig = () => ({
    popUpPrompt: true,
    popUpPromptUrl: 'https://media/hello',
  })
  await badges.onScanSuccess({ serialNumber: 'B1', isBind: true })
  expect(badges).toMatchObject({ showEditNameModal: true, scannedDevice: badge })
  await badges.onConfirmEditName('Shelf')
  expect(story.server.asked('update')).toMatchObject([{ userToyId: 11, name: 'Shelf' }])
  expect(badges.imageAlertUrl).toBe('https://media/hello')
})

test('a name that the servers refuse isn’t told as saved', async () => {
  const { badges } = story.home
  await badges.onScanSuccess({ serialNumber: 'B1', isBind: true })
  const told = vi.spyOn(nativeToast, 'show')
  story.server.answers.update = () => {
    throw new Refusal({ code: 400, message: 'Too long' })
  }
  await badges.onConfirmEditName('Shelf')
  expect(told.mock.calls).toMatchObject([[{ message: 'Too long' }]])
})

test('a new badge gets its name also when the list failed at first', async () => {
  const { badges } = story.home
  const { queryList } = story.server.answers
  story.server.answers.queryList = () => {
    throw new NoAnswer()
  }
  runInAction(() => (badges.deviceList = []))
  await badges.onScanSuccess({ serialNumber: 'B1', isBind: true })
  story.server.answers.queryList = queryList!
  await badges.onConfirmEditName('Shelf')
  expect(story.server.asked('update')).toMatchObject([{ userToyId: 11, name: 'Shelf' }])
})

test('a name that can’t be saved, since the badge isn’t known yet, isn’t dropped without a word, and the badge greets', async () => {
  const { badges } = story.home
  story.server.answers[LIST] = () => {
    throw new NoAnswer()
  }
  runInAction(() => (badges.deviceList = []))
  await badges.onScanSuccess({ serialNumber: 'B1', isBind: true })
  const told = vi.spyOn(nativeToast, 'show')
  story.server.answers.queryToyFirstBindConfig = () => ({
    popUpPrompt: true,
    popUpPromptUrl: 'https://media/hello',
  })
  await badges.onConfirmEditName('Shelf')
  expect(told).toHaveBeenCalledTimes(1)
  expect(badges.imageAlertUrl).toBe('https://media/hello')
})

test('the binding’s own event, on which the list loads anew, doesn’t hide the new badge from its naming', async () => {
  const { badges } = story.home
  runInAction(() => (badges.deviceList = []))
  const newest = Promise.withResolvers<UserToyDevice[]>()
  vi.spyOn(DeviceListService, 'getTolviList').mockResolvedValueOnce([]).mockReturnValue(newest.promise)
  const bound = badges.onScanSuccess({ serialNumber: 'B1', isBind: true })
  appEvents.emit('EVENT_TOLVI_BIND')
  await story.settle()
  newest.resolve([badge as UserToyDevice])
  await bound
  expect(badges.scannedDevice).toEqual(badge)
})

test('nobody reads that they have no badges because the list failed to load', async () => {
  const toast = vi.spyOn(nativeToast, 'show')
  const { badges, chooseDevice } = new RoleSettingNewVM({ roleId: 1, characterNo: 'C1' })
  const { queryList } = story.server.answers
  const fail = () => {
    throw new NoAnswer()
  }
  const press = async (answer: unknown) => {
    toast.mockClear()
    badges.closeDeviceSelector()
    story.server.answers.queryList = answer as never
    await chooseDevice()
    return [badges.showDeviceSelector && badges.deviceList.length, toast.mock.calls.length]
  }
  expect(await press(fail)).toEqual([false, 1])
  expect(await press(queryList)).toEqual([1, 0])
  expect(await press(fail)).toEqual([1, 1])
})

test('a computer that has signed in is not named', async () => {
  await story.home.badges.onScanSuccess({ serialNumber: 'VPC1', isBind: false })
  expect(story.home.badges.showEditNameModal).toBe(false)
})

test('badges leave with their owner, and what was asked for them comes to nothing', async () => {
  const { home } = story
  home.badges.openDeviceSelector()
  const told = vi.spyOn(Toast, 'toastError')
  story.server.answers[LIST] = () => {
    throw new NoAnswer({ code: 500, message: 'busy' })
  }
  const asked = home.device.syncDeviceManager()
  UserCenter.logout()
  await asked
  expect(home.badges).toMatchObject({ deviceList: [], selectedDevice: undefined, showDeviceSelector: false })
  expect(told).not.toHaveBeenCalled()
})

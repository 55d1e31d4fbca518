import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { ProductAnalytics } from '../../analytics/ProductAnalytics'
import { appEvents } from '../../core/AppEvents'
import { MINUTE } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import { nativeToast } from '../../native/toast'
import { NavigationStack } from '../../navigation/toolkit/NavigationStack'
import { DeviceListService } from '../../services/devices/DeviceListService'
import { ApiClient } from '../../services/requests/ApiClient'
import { NoAnswer, Refusal } from '../../services/requests/ApiResponse'
import { NewCustomerGiftPage } from './NewCustomerGiftPage'
import { NewCustomerGiftVM } from './NewCustomerGiftVM'

/** Requests and calls, in order. */
let story: unknown[]
let answer: (path: string) => unknown

beforeEach(() => {
  story = []
  answer = path => (path === 'indexForGuest' ? { roleList: [{ roleId: 7 }, { roleId: 8 }] } : {})
  vi.spyOn(nativeToast, 'show').mockImplementation(({ message }) => void story.push(message))
  vi.spyOn(ProductAnalytics, 'track').mockImplementation((event, fields) => {
    story.push(`${event} ${Object(fields).result}`)
  })
  vi.spyOn(ApiClient, 'query').mockImplementation(async url => {
    return { code: 0, data: answer(url.split('/').at(-1)!) as never }
  })
  DeviceListService.setVirtualDevice({ toySn: 'VAPP1' })
})

async function open() {
  const vm = new NewCustomerGiftVM(
    { onComplete: roleId => void story.push(`chose ${roleId}`) },
    () => void story.push('left'),
  )
  const close = vm.start()
  onTestFinished(close)
  await vi.waitFor(() => expect(vm.roles.isLoading).toBe(false))
  return { vm, close }
}

test('the first role is chosen unless another one is, and the home hears of it before the page leaves', async () => {
  const { vm } = await open()
  expect(vm).toMatchObject({ selectedRoleId: 7, canSubmit: true })
  vm.selectRole({ roleId: 8 })
  const done = vm.onConfirm()
  expect(vm.canSubmit).toBe(false)
  await done
  expect(story).toEqual([
    'role_selection_action selected',
    'role_selection_result success',
    'chose 8',
    'left',
  ])
})

test('a refused choice stays, and one that nobody waits for any more closes nothing', async () => {
  const { vm, close } = await open()
  answer = () => {
    throw new Error('not now')
  }
  await vm.onConfirm()
  expect(story.splice(0)).toEqual(['role_selection_result failure', 'not now'])
  expect(vm).toMatchObject({ selectedRoleId: 7, canSubmit: true })
  answer = () => ({})
  const late = vm.onConfirm()
  close()
  await late
  expect(story).toEqual([])
})

test.each([
  ['a refusal', new Refusal({ code: 9, message: 'Taken' }), false, 'role_selection_result failure'],
  ['lost, and the choice has arrived', new NoAnswer(), false, 'role_selection_result success'],
  ['lost with the choice', new NoAnswer(), true, 'role_selection_result failure'],
])('the answer to a choice is %s', async (_case, failure, newCustomer, result) => {
  const { vm } = await open()
  answer = path => {
    if (path === 'selectGuestRole') throw failure
    return { newCustomer }
  }
  await vm.onConfirm()
  expect(story[0]).toBe(result)
  expect(story.includes('left')).toBe(result.endsWith('success'))
  answer = () => ({})
  await vm.onConfirm()
  expect(story.at(-1)).toBe('left')
})

test('a role that was chosen on another phone isn’t replaced: the page leaves once the user returns', async () => {
  vi.useFakeTimers()
  await open()
  for (const newCustomer of [true, false]) {
    appEvents.emit('APP_STATE_CHANGE', 'background')
    answer = path => (path === 'getUserInfo' ? { newCustomer } : { roleList: [{ roleId: 7 }] })
    await vi.advanceTimersByTimeAsync(MINUTE)
    appEvents.emit('APP_STATE_CHANGE', 'active')
    await vi.advanceTimersByTimeAsync(0)
    expect(story).toEqual(newCustomer ? [] : ['left'])
  }
})

test('neither the back key nor a link that leads home closes the page without a choice', async () => {
  const stack = new NavigationStack(() => NewCustomerGiftPage)
  void stack.setRoot('home', { name: 'Home' })
  void stack.push('home', { id: 'gift', name: 'Gift' })
  stack.screen('gift')!.bind(new NewCustomerGiftPage({ componentId: 'gift' }))
  stack.back()
  expect(await stack.mayReturnTo('home')).toBe(false)
  expect(stack.front?.id).toBe('gift')
})

test('a list that failed can be asked for again', async () => {
  const { roleList } = answer('indexForGuest') as { roleList: unknown[] }
  answer = () => {
    throw new Error('asleep')
  }
  const { vm, close } = await open()
  await vm.onConfirm()
  expect(story).toEqual(['asleep', t('newCustomerGift.toast.please_select_a_role_first')])
  answer = () => ({ roleList })
  await vm.roles.load()
  expect(vm.canSubmit).toBe(true)

  story = []
  answer = () => {
    throw new Error('too late')
  }
  const late = vm.roles.load()
  close()
  await late
  expect(story).toEqual([])
})

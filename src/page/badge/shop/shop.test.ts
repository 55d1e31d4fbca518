import { runInAction } from 'mobx'
import { expect, onTestFinished, test, vi } from 'vitest'
import { payBadge } from '../../../../sandbox/shop/badgeOrders'
import { openDevices } from '../../../../simulator/badge/testing/openDevices'
import { checkout } from '../../../../simulator/phone/checkout'
import { appStack } from '../../../navigation/appStack'
import { PageRegistrar } from '../../../navigation/PageRegistrar'
import { Router } from '../../../navigation/Router'
import type { Screens } from '../../../navigation/Screens'
import type { DeliveryAddress } from '../../../services/devices/DeliveryAddress'
import { OrderStatus } from '../../../services/recharge/OrderStatus'
import { AddressForm } from './AddressForm'
import { BadgeOrder } from './BadgeOrder'
import { BadgeShop } from './BadgeShop'
import { purchaseLink } from './purchaseLink'

test.each([
  [' https://shop.example/tolvi?x=1#a ', 'https://shop.example/tolvi?x=1#a'],
  ['HTTP://shop.example', 'HTTP://shop.example'],
  ['shop.example', ''],
  ['https://me@shop.example', ''],
  ['https://shop.example/a b', ''],
  ['https://shop.example\\x', ''],
  ['https://shop.example?pageName=tolvihardwarebuypage&x=1', ''],
  ['https://shop.example?u=%26pageName%3DTolviHardwareBuyPage', ''],
  ['https://shop.example/100%', ''],
  [7, ''],
])('the configured shop %j is %j', (value, link) => expect(purchaseLink(value)).toBe(link))

const address: DeliveryAddress = {
  receiverName: '小鹿',
  receiverPhone: '13800138000',
  region: '浙江省 杭州市 西湖区',
  detailAddress: '灯笼巷 7 号',
  province: '浙江省',
  city: '杭州市',
  area: '西湖区',
}

test('an address is told once it is whole', () => {
  const [confirmed, close] = [vi.fn(), vi.fn()]
  const form = new AddressForm({ onConfirm: confirmed }, close)
  const steps: [() => void, string | undefined][] = [
    [() => form.onReceiverNameChange(' 小鹿 '), 'addressForm.text.please_enter_mobile_phone_number'],
    [() => form.onReceiverPhoneChange('+13800138000'), 'addressForm.toast.please_enter_the_correct_mobile'],
    [() => form.onReceiverPhoneChange('12800138000'), 'addressForm.toast.please_enter_the_correct_mobile'],
    [() => form.onReceiverPhoneChange('+86 138-0013 8000'), 'addressForm.toast.please_select_a_region'],
    [
      () => form.onRegionSelected(['浙江省', '杭州市', '西湖区']),
      'addressForm.placeholder.please_enter_detailed_address',
    ],
    [() => form.onDetailAddressChange('灯笼巷 7 号 '), undefined],
  ]
  for (const [step, fault] of steps) {
    form.onConfirm()
    expect(confirmed).not.toHaveBeenCalled()
    step()
    expect(form.fault).toBe(fault)
  }
  form.onConfirm()
  expect([confirmed.mock.calls, close.mock.calls]).toEqual([[[address]], [[]]])
  expect(new AddressForm({ address }, close).selectedRegion).toEqual(['浙江省', '杭州市', '西湖区'])
})

test('only who has changed an address is asked before they leave', () => {
  const form = new AddressForm({ address }, vi.fn())
  const isAsked = () => form.leaveGuard.isGuarded
  expect(isAsked()).toBe(false)
  form.onRegionSelected(['浙江省', '杭州市', '拱墅区'])
  expect(isAsked()).toBe(true)
  form.onRegionSelected(['浙江省', '杭州市', '西湖区'])
  expect(isAsked()).toBe(false)
})

/** Orders a badge. `answers` are the results of the first payments; later ones succeed. */
async function order(...answers: Awaited<ReturnType<typeof checkout.ask>>[]) {
  const world = await openDevices()
  const opened = vi.spyOn(Router, 'gotoPage').mockImplementation(() => {})
  for (const answer of answers) vi.spyOn(checkout, 'ask').mockResolvedValueOnce(answer)
  const shop = new BadgeShop()
  onTestFinished(shop.start())
  await shop.onPayConfirm()
  shop.onSelectAddress()
  ;(opened.mock.lastCall![1] as Screens['AddressFormPage']).onConfirm?.(address)
  await shop.onPayConfirm()
  await world.soon(() => expect(opened.mock.lastCall![0]).toBe('TolviOrderResultPage'))
  const page = new BadgeOrder(opened.mock.lastCall![1] as Screens['TolviOrderResultPage'])
  onTestFinished(page.start())
  return { ...world, page }
}

test('a badge is ordered and paid, and the order knows where it goes', async () => {
  const { page, soon, person, words } = await order()
  expect(words()).toEqual(['Please select delivery address'])
  await soon(() => expect(page.orderStatus).toBe(OrderStatus.PaySucceed))
  expect(person.badgeOrders).toMatchObject([{ address: '小鹿 13800138000 浙江省 杭州市 西湖区 灯笼巷 7 号' }])
  // An order that is paid stays so, whatever the payment app reports later.
  page.handlePayResult({ payResult: 'cancel' })
  expect(page.orderStatus).toBe(OrderStatus.PaySucceed)
})

test('who was led elsewhere while the order was on its way isn’t asked to pay: nothing would tell the result', async () => {
  const { sandbox } = await openDevices()
  PageRegistrar.register({ Next: () => () => null }, {})
  await PageRegistrar.load('Next')
  const opened = vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
  const asked = vi.spyOn(checkout, 'ask')
  const shop = new BadgeShop()
  onTestFinished(shop.start())
  runInAction(() => (shop.deliveryAddress = address))
  sandbox.trouble.latency = 1000
  void shop.onPayConfirm()
  void appStack.setRoot('', { name: 'Next' })
  await vi.advanceTimersByTimeAsync(2000)
  expect([asked.mock.calls, opened.mock.calls]).toEqual([[], []])
})

test('a payment that failed can be tried again', async () => {
  const { page, soon } = await order('fail')
  await soon(() => expect(page.orderStatus).toBe(OrderStatus.PayFailure))
  await page.onRepay()
  expect(page.orderStatus).toBe(OrderStatus.Paying)
  await soon(() => expect(page.orderStatus).toBe(OrderStatus.PaySucceed))
})

test('who has paid hears so, however often the servers refuse the question first', async () => {
  const { page, soon, person, sandbox } = await order('fail')
  for (let refused = 0; refused < 20; refused++)
    sandbox.trouble.refuse('/api/badge/iosAudit/order/query', 429, 'Too many requests')
  await vi.advanceTimersByTimeAsync(45_000)
  page.handlePayResult({ payResult: 'success' })
  payBadge(person.badgeOrders![0]!, false)
  await vi.advanceTimersByTimeAsync(45_000)
  expect(page.isUnknown).toBe(false)
  await soon(() => expect(page.orderStatus).toBe(OrderStatus.PaySucceed))
})

test('who has paid waits on, although the servers still know of the failure alone', async () => {
  const { page, soon, person } = await order('fail')
  await soon(() => expect(page.orderStatus).toBe(OrderStatus.PayFailure))
  page.handlePayResult({ payResult: 'success' })
  await vi.advanceTimersByTimeAsync(10_000)
  payBadge(person.badgeOrders![0]!, false)
  await soon(() => expect(page.orderStatus).toBe(OrderStatus.PaySucceed))
})

test('a payment that goes through although its app has reported a failure is shown', async () => {
  const { page, soon, person } = await order('cancel')
  await soon(() => expect(page.orderStatus).toBe(OrderStatus.Canceled))
  await vi.advanceTimersByTimeAsync(5000)
  payBadge(person.badgeOrders![0]!, false)
  await soon(() => expect(page.orderStatus).toBe(OrderStatus.PaySucceed))
})

import { expect, test } from 'vitest'
import {
  openScreen,
  openStage,
  type Phone,
  type PhoneOptions,
  picture,
  pressSlowly,
  SMALL_WITH_KEYS,
} from './browser'

const stage = await openStage()
stage.sandbox.trouble.habits = ['behind', 'expiring']

/** Opens a user's phone on the given screen. */
async function customer(options: PhoneOptions, screen = 'MyDiamondPage', diamonds = 200) {
  const phone = await stage.phoneOf({ diamonds }, options)
  await phone.app.getByTestId('scene').waitFor()
  await openScreen(phone, screen)
  return phone
}

/** Pays, and closes the result. */
async function pay(phone: Phone) {
  await phone.app.getByTestId('checkout-pay').click()
  await phone.app.getByTestId('leave').waitFor()
  await picture(phone, 'diamonds-paid')
  await phone.app.getByTestId('leave').click()
}

/** Orders diamonds, up to the checkout. */
async function order(phone: Phone, way: 'alipay' | 'wechatPay' | 'stripe') {
  await phone.app.getByTestId('recharge').click()
  await phone.app.getByTestId(`pay-${way}`).click()
  await picture(phone, `diamonds-${way}`)
  await phone.app.getByTestId('pay-confirm').click()
}

const shows = ({ app }: Phone, screen: string, text: string | number) =>
  app.getByTestId(screen).getByText(String(text), { exact: true }).waitFor()

test('too few diamonds lead to Google Play, and back to what one was about to buy; the records agree', async () => {
  const phone = await customer({ os: 'android', ...SMALL_WITH_KEYS }, 'PropStorePage', 10)
  const { page, app, person } = phone
  const buy = async () => {
    await app.getByTestId('buy-41').click()
    await app.getByTestId('PropPurchaseConfirm').getByTestId('dialog-confirm').click()
  }
  await buy()
  await app.getByTestId('AlertDialog').getByTestId('dialog-confirm').click()
  await app.getByTestId('recharge').click()
  await app.getByTestId('checkout-pay').waitFor()
  // Android opens all screens anew beneath Google Play's sheet.
  await page.getByRole('button', { name: 'Another text size' }).click()
  await pay(phone)
  await shows(phone, 'PropStorePage', 110)
  await buy()
  await app.getByTestId('PropPurchaseSuccess').getByTestId('dialog-confirm').click()
  await openScreen(phone, 'DiamondRecordsPage')
  for (const text of [90, '-20', '+100']) await shows(phone, 'DiamondRecordsPage', text)
  expect(person).toMatchObject({ diamonds: 90, turns: 50 })
  await page.context().close()
})

test('what the App Store was paid is credited, also when its answer got lost or the app was closed', async () => {
  const phone = await customer({ os: 'ios' })
  const { app, page, person } = phone
  await app.getByTestId('recharge').click()
  await app.getByTestId('checkout-lost').click()
  await shows(phone, 'MyDiamondPage', 300)

  const report = '**/applePadNotify'
  await page.route(report, () => {})
  const isReported = page.waitForRequest(report)
  await pressSlowly(app.getByTestId('recharge'))
  await app.getByTestId('checkout-pay').click()
  await isReported
  await page.unroute(report)
  await page.reload()
  await expect.poll(() => person.diamonds).toBe(400)
  await page.context().close()
})

test('phones from elsewhere pay by card, at their country’s price, also when their clock is wrong', async () => {
  const phone = await customer({ os: 'android', channel: 'elsewhere', clock: '20' })
  await phone.app.getByTestId('country').click()
  await phone.app.getByTestId('country-JP').click()
  await shows(phone, 'MyDiamondPage', 'JPY 150')
  await order(phone, 'stripe')
  await pay(phone)
  await shows(phone, 'MyDiamondPage', 300)
  // Two quick presses of the back key close the sheet, then the screen.
  await phone.app.getByTestId('country').click()
  await phone.app.getByTestId('country-JP').click({ trial: true })
  await phone.app.evaluate(async () => {
    window.phone?.back()
    await new Promise(requestAnimationFrame)
    window.phone?.back()
  })
  await phone.app.getByTestId('MyDiamondPage').waitFor({ state: 'detached' })
  await phone.page.context().close()
})

test('in China adults pay with Alipay and WeChat, also after a refusal, or when they had left without paying', async () => {
  const phone = await customer({ os: 'android', market: 'china', lang: 'zh-CN', ...SMALL_WITH_KEYS })
  const { page, app } = phone
  await app.getByTestId('recharge').click()
  await app.getByTestId('AlertDialog').getByTestId('dialog-confirm').click()
  await app.getByTestId('id-name').fill('王小明')
  await app.getByTestId('id-number').fill('110101199003070018')
  // Closes the keyboard.
  await app.getByTestId('id-number').press('Enter')
  await app.getByTestId('id-submit').click()
  await app.getByTestId('IdentifyPage').waitFor({ state: 'detached' })
  await order(phone, 'alipay')
  await app.getByTestId('checkout-fail').click()
  await app.getByTestId('repay').click()
  await pay(phone)
  await shows(phone, 'MyDiamondPage', 260)
  await order(phone, 'wechatPay')
  await app.getByTestId('checkout-pay').waitFor()
  await page.getByRole('button', { name: 'Home screen' }).click()
  await app.getByLabel('Open the app').click()
  await app.getByTestId('repay').click()
  await pay(phone)
  await shows(phone, 'MyDiamondPage', 320)
  const paid = phone.person.recharges!.filter(({ paidBy }) => paidBy)
  expect(paid.map(({ payTool }) => payTool)).toEqual(['GW_ALIPAY_APP', 'GW_WECHAT_APP'])
  await phone.page.context().close()
})

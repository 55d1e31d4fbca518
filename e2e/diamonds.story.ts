import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Phone, type PhoneOptions, picture, Stage } from './browser'

let stage: Stage
beforeAll(async () => {
  stage = await Stage.open()
})
afterAll(() => stage.close())

const open = async ({ page, app }: Phone, screen: string, market = 'global') => {
  await page.getByRole('button', { name: 'Open a link' }).click()
  const scheme = market === 'china' ? 'dadidedada' : 'zivivevodezov'
  await page.keyboard.insertText(`${scheme}://pushMultiPage?pageName=${screen}`)
  await page.keyboard.press('Enter')
  await app.getByTestId(screen).waitFor()
}

/** In China only adults pay: the way leads through the proof of who somebody is. */
async function prove({ app }: Phone) {
  await app.getByTestId('recharge').click()
  await app.getByTestId('AlertDialog').getByTestId('dialog-confirm').click()
  await app.getByTestId('id-name').fill('王小明')
  await app.getByTestId('id-number').fill('110101199003070018')
  await app.getByTestId('id-submit').click()
  await app.getByTestId('IdentifyPage').waitFor({ state: 'detached' })
}

async function chooseCountry({ app }: Phone) {
  await app.getByTestId('country').click()
  await app.getByTestId('country-JP').click()
  await app.getByText('JPY 150', { exact: true }).waitFor()
}

interface Way {
  way: string
  phone: PhoneOptions
  before?: (phone: Phone) => Promise<void>
  /** In the sheet of ways to pay. */
  choice?: string
  bought: number
}
const WAYS: Way[] = [
  { way: 'Google Play', phone: { os: 'android' }, bought: 100 },
  { way: 'the App Store', phone: { os: 'ios' }, bought: 100 },
  {
    way: 'a card',
    phone: { os: 'android', channel: 'elsewhere' },
    before: chooseCountry,
    choice: 'stripe',
    bought: 100,
  },
  {
    way: 'Alipay',
    phone: { os: 'ios', market: 'china', lang: 'zh-CN' },
    before: prove,
    choice: 'alipay',
    bought: 60,
  },
  {
    way: 'WeChat Pay',
    phone: { os: 'android', market: 'china', lang: 'zh-CN' },
    before: prove,
    choice: 'wechatPay',
    bought: 60,
  },
]

test.each(WAYS)('diamonds are bought with $way, spent, and the records agree', async ({ way, ...story }) => {
  const { market } = story.phone
  const phone = await stage.phoneOf({}, story.phone)
  const { app, person } = phone
  const shot = (name: string) => picture(phone, `diamonds-${way.replaceAll(' ', '-')}-${name}`)
  await app.getByTestId('scene').waitFor()
  await open(phone, 'MyDiamondPage', market)
  await story.before?.(phone)
  await shot('1-packages')
  await app.getByTestId('recharge').click()
  if (story.choice) {
    await app.getByTestId(`pay-${story.choice}`).click()
    await shot('2-ways')
    await app.getByTestId('pay-confirm').click()
  }
  await app.getByTestId('checkout-pay').click()
  await app.getByTestId('leave').waitFor()
  await shot('3-paid')
  await app.getByTestId('leave').click()
  const balance = 200 + story.bought
  await app.getByTestId('MyDiamondPage').getByText(String(balance), { exact: true }).waitFor()

  await open(phone, 'PropStorePage', market)
  await app.getByTestId('buy-41').click()
  await app.getByTestId('PropPurchaseConfirm').getByTestId('dialog-confirm').click()
  await app.getByTestId('PropPurchaseSuccess').getByTestId('dialog-confirm').click()
  await open(phone, 'DiamondRecordsPage', market)
  const records = app.getByTestId('DiamondRecordsPage')
  for (const text of [`${balance - 20}`, '-20', `+${story.bought}`])
    await records.getByText(text, { exact: true }).waitFor()
  await shot('4-records')
  expect(person).toMatchObject({ diamonds: balance - 20, turns: 50 })
  await phone.page.context().close()
})

test('too few diamonds lead to the shop, and back to what one was about to buy', async () => {
  const phone = await stage.phoneOf({ diamonds: 10 }, { os: 'android' })
  const { app } = phone
  await app.getByTestId('scene').waitFor()
  await open(phone, 'PropStorePage')
  await app.getByTestId('buy-501').click()
  await app.getByTestId('PropPurchaseConfirm').getByTestId('dialog-confirm').click()
  await app.getByTestId('AlertDialog').getByTestId('dialog-confirm').click()
  await app.getByTestId('recharge').click()
  await app.getByTestId('checkout-pay').click()
  await app.getByTestId('leave').click()
  const shop = app.getByTestId('PropStorePage')
  await shop.getByText('110', { exact: true }).waitFor()
  await app.getByTestId('MyDiamondPage').waitFor({ state: 'detached' })
  await phone.page.context().close()
})

import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { SECOND } from '../src/core/time'
import { endAndReturn, linkTo, openStage, type Phone, picture, SMALL_WITH_KEYS } from './browser'
import { readAnswer } from './readAnswer'
import { meet, say } from './talking'

// Guests have to sign in after one message.
const stage = await openStage({ trials: 1, pace: 0.1 })

const hasFocus = (field: Locator) =>
  expect.poll(() => field.evaluate(node => node === document.activeElement)).toBe(true)

/** Completes the sign-in sheet of each market. */
const signIn = {
  async global({ app, page }: Phone) {
    await app.getByTestId('global-login-email').fill('mika@example.com')
    await app.getByTestId('global-login-agreement').click()
    await app.getByTestId('global-login-continue').click()
    await hasFocus(app.getByTestId('global-login-code'))
    await page.getByTestId('code').click()
  },
  async china({ app, page }: Phone) {
    // The sheet's field has the focus, not the composer below.
    await hasFocus(app.getByTestId('login-phone'))
    await page.keyboard.type('13800001111')
    await app.getByTestId('login-send-code').click()
    await app.getByTestId('PrivacyAgreementModal').getByTestId('dialog-confirm').click()
    await hasFocus(app.getByTestId('login-code'))
    // The code stays visible until it has been accepted.
    stage.sandbox.trouble.refuse('/api/user/checkCode', 500, 'Busy')
    await page.getByTestId('code').click()
    await app.getByText('Busy').waitFor()
    await expect.poll(() => app.getByTestId('login-code').inputValue()).toBe('')
    await page.getByTestId('code').click()
    await page.getByTestId('code').waitFor({ state: 'detached' })
  },
}

const markets = [
  { market: 'global', lang: 'en-US', os: 'ios' },
  { market: 'china', lang: 'zh-CN', os: 'android', ...SMALL_WITH_KEYS },
] as const

test.each([
  { market: 'global', lang: 'en-US', prefix: 'global-login', account: 'reader@example.com' },
  { market: 'china', lang: 'zh-CN', prefix: 'login', account: '13800002222' },
] as const)(
  'the sheet still waits for a code after Android has opened all screens anew, or ended the app: $market',
  async row => {
    const { prefix, account, ...options } = row
    const phone = await stage.phone({ ...options, os: 'android', memory: 'little' })
    const { app, page } = phone
    await meet(phone)
    await app.getByTestId('login').click()
    await app.getByTestId(/^(global-login-email|login-phone)$/).fill(account)
    await app.getByTestId(/^(global-login-continue|login-send-code)$/).click()
    await app.getByTestId('PrivacyAgreementModal').getByTestId('dialog-confirm').click()
    await hasFocus(app.getByTestId(`${prefix}-code`))
    await page.getByRole('button', { name: 'Another text size' }).click()
    await hasFocus(app.getByTestId(`${prefix}-code`))

    // The user reads the code in another app.
    await endAndReturn(phone)
    await hasFocus(app.getByTestId(`${prefix}-code`))
    await picture(phone, `signIn-${options.market}-code-again`)
    // A friend's link to a role waits for the sign-in, and for the choice of the first role.
    const link = linkTo(phone, 'pushMultiPage?pageName=RoleDetailNewPage&roleId=1006&characterNo=C1006')
    await app.evaluate(address => window.phone?.openLink(address), link)
    await page.getByTestId('code').click()
    await app.getByTestId('gift-confirm').waitFor()
    await page.waitForTimeout(SECOND)
    await app.getByTestId('gift-confirm').click()
    await app.getByTestId('RoleDetailNewPage').waitFor()
    await app.getByTestId('NewCustomerGiftPage').waitFor({ state: 'detached' })
    await page.context().close()
  },
)

/** Closes what the app shows to new users: a free role, then a picture in China or the check-in elsewhere. */
async function settleIn({ app }: Phone, market: 'global' | 'china') {
  await app.getByTestId('gift-confirm').click()
  if (market === 'china') await app.getByTestId('ImageAlertModal').getByRole('button').last().click()
  else await app.getByTestId('checkin-close').click()
}

test.each(markets)('a guest becomes a user in the middle of a conversation: $market, $os', async options => {
  const phone = await stage.phone(options)
  const { app, page } = phone
  const shot = (name: string) => picture(phone, `signIn-${options.market}-${name}`)
  await meet(phone)
  const [first, second] = [`Good evening (${options.market})`, `Do you like the sea? (${options.market})`]
  await say(phone, first)
  await readAnswer(stage, phone, first)

  await say(phone, second)
  await app.getByTestId('LoginModal').waitFor()
  await shot('1-sheet')
  await signIn[options.market](phone)
  await app.getByTestId('gift-confirm').waitFor()
  await shot('2-gift')
  await settleIn(phone, options.market)

  // The composer has kept the unsent message.
  await app.getByTestId('chat-text-entry').click()
  const field = app.getByTestId('chat-input')
  expect(await field.inputValue()).toBe(second)
  await field.press('Enter')
  await readAnswer(stage, phone, second)
  await shot('3-goes-on')

  // The session expires while the user is writing, and the line breaks right after the next sign-in.
  await field.fill(first)
  const { trouble, records } = stage.sandbox
  trouble.bindingTakes = 8 * SECOND
  trouble.bindingDrops = true
  trouble.expireSessions()
  await field.press('Enter')
  await app.getByTestId('LoginModal').waitFor()
  await signIn[options.market](phone)
  await app.getByTestId('LoginModal').waitFor({ state: 'detached' })
  await app.getByTestId('chat-text-entry').click()
  await expect.poll(() => field.inputValue()).toBe(first)
  await field.press('Enter')
  await readAnswer(stage, phone, first)
  const ofGuests = records.people.filter(({ isGuest }) => isGuest).flatMap(({ rounds }) => rounds)
  expect(ofGuests).toEqual([])
  trouble.bindingTakes = 0
  await page.context().close()
})

import { expect, test } from 'vitest'
import { openScreen, openStage, type Phone, phoneOn, picture, pressSlowly, SMALL_WITH_KEYS } from './browser'

const stage = await openStage()
stage.sandbox.trouble.habits = ['behind', 'expiring']

/** Enters the latest verification code that was sent to an address. */
async function enterCode({ app }: Phone, to: string) {
  const field = app.getByTestId('verification-code')
  await field.waitFor()
  const newest = () => stage.sandbox.codes.valid.findLast(code => code.to === to)?.code
  await expect.poll(newest).toBeDefined()
  await field.fill(newest()!)
}

test('settings are kept after a restart; another address is proven, another account linked', async () => {
  const email = 'ada@home.example'
  const phone = await stage.phoneOf({ email })
  const { page, app, person } = phone
  const stillness = ({ app }: Phone) => app.getByTestId('gyroscope').getByRole('radio').last()
  await openScreen(phone, 'HomeStyleSettingPage')
  await stillness(phone).click()
  await openScreen(phone, 'PermissionSettingPage')
  await app.getByTestId('moment-notifications').click()
  await expect.poll(() => person.wantsMoments).toBe(false)
  await openScreen(phone, 'SystemSettingPage')
  await app.getByTestId('timezone').click()
  await app.getByPlaceholder('Search city or time zone').fill('tokyo')
  await app.getByTestId('Asia/Tokyo').click()
  await app.getByText('Tokyo UTC+09:00').waitFor()
  await picture(phone, 'settings')

  // Changing the language restarts the app, which opens on the home screen.
  await app.getByTestId('language').click()
  await app.getByTestId('language-es-ES').click()
  await expect.poll(async () => (await phoneOn(page)).app.getByTestId('ChatPage').isVisible()).toBe(true)
  const again = await phoneOn(page)
  await openScreen(again, 'HomeStyleSettingPage')
  await expect.poll(() => stillness(again).getAttribute('aria-checked')).toBe('true')
  await openScreen(again, 'SystemSettingPage')
  await again.app.getByText('Tokio UTC+09:00').waitFor()

  await again.app.getByTestId('accountInfo').click()
  await again.app.getByTestId('login-account').click()
  await again.app.getByTestId('login-method-google').click()
  await again.app.getByText('Continue', { exact: true }).click()
  await expect.poll(() => 'google' in person.linked).toBe(true)

  await openScreen(again, 'EmailAccountPage')
  await again.app.getByTestId('send-code').click()
  await enterCode(again, email)
  await again.app.getByTestId('email').fill('ada@new.example')
  await again.app.getByTestId('send-code').click()
  await enterCode(again, 'ada@new.example')
  await expect.poll(() => person.email).toBe('ada@new.example')
  await page.context().close()
})

test('a real name, an identity, at last the deletion: who asks for it is signed out, and no link can ask', async () => {
  const mobile = '+8613812345678'
  const phone = await stage.phoneOf({ mobile }, { os: 'android', market: 'china', ...SMALL_WITH_KEYS })
  const { page, app, person } = phone
  await openScreen(phone, 'AffirmPage')
  await app.getByText('请先验证').waitFor()
  await app.getByText('账号信息').last().click()

  await app.getByTestId('identity').click()
  await app.getByTestId('identity-male').click()
  await app.getByTestId('identity-confirm').click()
  await app.getByTestId('dialog-confirm').click()
  const form = app.getByTestId('IdentifyModal')
  await form.getByTestId('id-name').fill('林小满')
  await form.getByTestId('id-number').fill('310101199003070011')
  // With the keyboard up the form has to scroll, but never under the camera.
  const skip = form.getByTestId('dialog-cancel')
  await expect
    .poll(async () => {
      await skip.scrollIntoViewIfNeeded()
      return form.evaluate(card => card.getBoundingClientRect().top)
    })
    .toBeLessThan(0)
  const isUnderCamera = (card: Element) => card.contains(document.elementFromPoint(innerWidth / 2, 16))
  expect(await form.evaluate(isUnderCamera)).toBe(false)
  await picture(phone, 'identity-form')
  await form.getByTestId('dialog-confirm').click()
  await form.waitFor({ state: 'detached' })
  await app.getByTestId('identity-confirm').click()
  await expect.poll(() => person.gender).toBe('male')

  await app.getByTestId('more').click()
  await app.getByText('申请注销账号').click()
  await app.getByTestId('send-code').click()
  await enterCode(phone, mobile)
  const box = app.getByTestId('AffirmPage').getByRole('checkbox')
  // Screen readers can't reach links inside a checkbox.
  expect(await box.textContent()).toBe('')
  await box.click()
  await app.getByTestId('next').click()
  await app
    .getByTestId(/^reason-/)
    .last()
    .click()
  const reason = app.getByTestId('other-reason')
  await reason.fill('No time')
  // Nothing covers the field while the keyboard is up.
  const isInSight = (field: Element) => {
    const { left, bottom } = field.getBoundingClientRect()
    return field.contains(document.elementFromPoint(left + 20, bottom - 10))
  }
  await expect.poll(() => reason.evaluate(isInSight)).toBe(true)
  await picture(phone, 'delete-account')
  await reason.press('Enter')
  await pressSlowly(app.getByTestId('delete-account'))
  await expect.poll(() => person.leavesAt).toBeGreaterThan(Date.now())
  await app.getByTestId('AffirmPage').waitFor({ state: 'detached' })
  expect(await app.evaluate(() => localStorage.getItem('phone:china:user_info_cache_key3'))).toBe('{}')
  await page.context().close()
})

import { expect, test } from 'vitest'
import { openStage } from './browser'
import { meet } from './talking'

const stage = await openStage()

test.each([
  { os: 'ios', market: 'global' },
  { os: 'android', market: 'global' },
  { os: 'ios', market: 'china' },
  { os: 'android', market: 'china' },
] as const)('a new phone opens on the home screen: $os, $market', async options => {
  const { page, app } = await stage.phone(options)
  const faults: string[] = []
  page.on('pageerror', error => faults.push(error.message))
  // The console must only get strings: it can be read by others, and objects may contain server data.
  page.on('console', line => line.args().length > 1 && faults.push(line.text()))
  await app.getByTestId('ChatPage').waitFor()
  await app.getByTestId('scene').waitFor()
  expect(faults).toEqual([])
  await page.context().close()
})

test('a first start without network goes on by itself when the network comes', async () => {
  const phone = await stage.phone({ os: 'ios', offline: 'yes' })
  await phone.app.getByTestId('ChatPage').waitFor()
  await phone.page.getByLabel('No network').click()
  await meet(phone)
  await phone.page.context().close()
})

test('a first start in a Wi-Fi that wants a sign-in says what is wrong, and goes on after it', async () => {
  stage.sandbox.trouble.portal(true)
  const phone = await stage.phone({ os: 'android' })
  await phone.app.getByText('check your network settings').waitFor()
  stage.sandbox.trouble.portal(false)
  await meet(phone)
  await phone.page.context().close()
})

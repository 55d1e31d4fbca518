import { expect, test } from 'vitest'
import type { Badge } from '../simulator/badge/Badge'
import { openScreen, openStage, type Phone, picture, pressSlowly } from './browser'

const stage = await openStage()
stage.sandbox.trouble.habits = ['behind', 'expiring']

/** Presses a button of an open dialog, of the system or the app. */
const answer = ({ app }: Phone, words: string) =>
  app.getByRole('alertdialog').getByRole('button', { name: words, exact: true }).click()

/** Switches a new badge on; `get` makes it appear. */
async function unpack({ page }: Phone, get = () => page.getByLabel('A badge from its box').click()) {
  const badges = page.getByTestId('badge')
  const before = await badges.count()
  await get()
  const badge = badges.nth(before)
  await badge.click()
  await expect.poll(() => badge.getAttribute('aria-label')).toMatch(/^Tolvi-/)
  const name = (await badge.getAttribute('aria-label'))!
  const shows = (face: string) => expect.poll(() => badge.locator('..').getAttribute('data-face')).toBe(face)
  await shows('waiting')
  return { name, badge, shows }
}

/** Makes the next connection to a badge fail in the given way. */
const spoil = ({ page }: Phone, trouble: Badge['trouble']) =>
  page.evaluate(wish => {
    for (const badge of window.surroundings!.devices) (badge as Badge).trouble = wish
  }, trouble)

/**
 * Sends the phone's Wi-Fi with this password to the badge. `permit` answers the permission dialog, if one is expected.
 */
async function provision(phone: Phone, name: string, password: string, permit?: string) {
  const { app } = phone
  await app.getByTestId(`join-${name}`).click()
  // iOS reveals the name of its Wi-Fi only to apps with the location permission.
  if (permit) await answer(phone, permit)
  await app.getByPlaceholder('请输入Wi-Fi密码').fill(password)
  await app.getByPlaceholder('请输入Wi-Fi密码').press('Enter')
}

/** Orders a badge; the first payment is cancelled. */
async function buy({ page, app }: Phone) {
  await app.getByTestId('menu').click()
  await app.getByTestId('buy-badge').click()
  await app.getByTestId('buy').click()
  await app.getByTestId('delivery-address').click()
  await app.getByPlaceholder('请输入收货人姓名').fill('王小明')
  await app.getByPlaceholder('请输入手机号码').fill('13800000002')
  await app.getByTestId('region').click()
  await app.getByRole('radiogroup', { name: '北京市' }).press('ArrowDown')
  await app.getByRole('radiogroup', { name: '天津市' }).waitFor()
  await app.getByTestId('CascadePicker').getByText('确认').click()
  await app.getByPlaceholder('请输入详细地址').fill('中山路1号')
  // Closes the keyboard.
  await app.getByPlaceholder('请输入详细地址').press('Enter')
  // Android opens both pages anew.
  await page.getByRole('button', { name: 'Another text size' }).click()
  await expect.poll(() => app.getByPlaceholder('请输入详细地址').inputValue()).toBe('中山路1号')
  await app.getByTestId('confirm').click()
  await app.getByTestId('pay-wechatPay').click()
  await app.getByTestId('dialog-confirm').click()
  await app.getByTestId('checkout-cancel').click()
  await app.getByTestId('repay').click()
  await app.getByTestId('checkout-pay').click()
  // It appears where "repay" was pressed.
  await pressSlowly(app.getByTestId('done'))
  await page.keyboard.press('Escape')
}

/** Transfers the role of the home screen to the badge, and waits until it speaks there. */
async function putRoleOn({ page, app }: Phone, { shows }: Awaited<ReturnType<typeof unpack>>) {
  await app.getByTestId('device').click()
  await app.getByTestId('device-confirm').click()
  await shows('role')
  await expect.poll(() => page.getByTestId('badge-words').first().textContent()).toMatch(/\S/)
}

/** The market with badges, which take a quarter of their real time. */
const CHINA = { market: 'china', badges: '0.25' } as const

test('on an iPhone a new badge gets a network, an owner and a role; a computer is signed in after a no', async () => {
  const phone = await stage.phoneOf({ mobile: '+8613800000001' }, { os: 'ios', ...CHINA })
  const { page, app } = phone
  const own = await unpack(phone)
  const { name, shows } = own
  const other = await unpack(phone)
  await openScreen(phone, 'TolviManagerPage')
  await app.getByTestId('empty').waitFor()

  // The search needs the permission and Bluetooth. It continues by itself once it has both.
  await page.getByRole('button', { name: 'Bluetooth', exact: true }).click()
  await app.getByText('蓝牙配网').click()
  await answer(phone, 'Don’t allow')
  await answer(phone, '打开')
  await answer(phone, 'Allow')
  await answer(phone, '取消')
  await app.getByTestId('search-again').click()
  await answer(phone, 'Turn on')
  await app.getByTestId(`join-${other.name}`).waitFor()
  await picture(phone, 'badges-nearby')

  await provision(phone, name, 'sunlight', 'Only this time')
  await app.getByText('Wi-Fi密码不正确，请重新输入').waitFor()
  await picture(phone, 'badge-wrong-password')
  await spoil(phone, 'loses the link in a transfer')
  await page.getByTestId('wifi-note').first().click()
  await app.getByPlaceholder('请输入Wi-Fi密码').press('Enter')
  await app.getByText('蓝牙连接失败，请重试').waitFor()
  await page.getByLabel(`Carry ${name} away or back`).click()
  // The form has kept the password.
  await app.getByTestId('provision').click()
  await shows('code')
  await other.shows('waiting')
  await app.getByTestId('bind').click()
  await app.getByText('绑定成功').waitFor()
  await picture(phone, 'badge-bound')
  await app.getByTestId('done').click()
  await app.getByTestId('ImageAlertModal').waitFor()
  await page.keyboard.press('Escape')
  await app.getByTestId('ImageAlertModal').waitFor({ state: 'detached' })
  await app.getByTestId(/^device-TLV/).waitFor()
  await page.keyboard.press('Escape')
  await app.getByTestId('scene').click()
  await putRoleOn(phone, own)

  await page.getByLabel('A computer', { exact: true }).click()
  const computer = page.getByTestId('computer')
  const scan = async () => {
    await app.getByTestId('menu').click()
    await app.getByTestId('scan').click()
  }
  await scan()
  await answer(phone, 'Allow')
  await computer.click()
  await answer(phone, '取消')
  await app.getByRole('alertdialog', { includeHidden: true }).waitFor({ state: 'detached' })
  await page.keyboard.press('Escape')
  await app.getByTestId('ScanModal').waitFor({ state: 'detached' })
  await scan()
  await computer.click()
  await answer(phone, '登录到电脑')
  await app.getByText('登录成功').waitFor()
  expect(await computer.getAttribute('aria-label')).toContain('signed in')
  await page.context().close()
})

test('on an Android phone a badge is bought, named, says hello, loses its network, is found again and given away', async () => {
  const phone = await stage.phoneOf({ mobile: '+8613800000002' }, { os: 'android', ...CHINA })
  const { page, app } = phone
  await app.getByTestId('scene').click()
  const own = await unpack(phone, () => buy(phone))
  const { name, badge, shows } = own
  await openScreen(phone, 'BluetoothProvisionPage')
  await answer(phone, 'Only roughly')
  await answer(phone, 'Don’t allow')
  await answer(phone, '去设置')
  await answer(phone, 'Only this time')
  await answer(phone, 'Allow')
  await app.getByTestId('search-again').click()
  await provision(phone, name, 'moonlight')
  await shows('code')
  await page.keyboard.press('Escape')

  await app.getByTestId('scene').click()
  await app.getByTestId('menu').click()
  await app.getByTestId('scan').click()
  await answer(phone, 'Only this time')
  await badge.click()
  await app.getByTestId('done').click()
  await app.getByPlaceholder('最多10个字').fill('书包')
  await app.getByText('确认', { exact: true }).click()
  await app.getByTestId('ImageAlertModal').click()
  await putRoleOn(phone, own)

  // The password of the Wi-Fi changes.
  await page.evaluate(() => {
    window.surroundings!.networks[0]!.password = 'starlight'
  })
  const power = page.getByLabel(`Switch ${name} on or off`)
  await power.click()
  await power.click()
  await shows('refused')
  await openScreen(phone, 'TolviManagerPage')
  await app.getByText('书包').click()
  await app.getByText('无线局域网已断开').click()
  const join = app.getByTestId(`join-${name}`)
  await join.waitFor()
  const carry = page.getByLabel(`Carry ${name} away or back`)
  await carry.click()
  const failure = app.getByText('蓝牙连接失败，请重试').waitFor()
  await join.click()
  await failure
  await carry.click()
  await pressSlowly(join)
  await app.getByTestId('wifi-Harbour office').click()
  await app.getByPlaceholder('请输入Wi-Fi密码').fill('seven tides')
  // Android opens all pages anew, that of the Bluetooth link, too.
  await page.getByRole('button', { name: 'Another text size' }).click()
  // The message is visible only briefly: starts to wait before the press.
  const success = app.getByText('网络连接成功').waitFor()
  await app.getByTestId('join').click()
  await app.getByTestId('changing-network').last().waitFor()
  await Promise.all([success, picture(phone, 'badge-changes-network')])
  await app.getByTestId('NetworkInputPage').waitFor({ state: 'detached' })
  // Who cancels the question keeps the network.
  const forget = app.getByTestId('forget-Lamplighter')
  await forget.click()
  await answer(phone, '取消')
  await shows('role')
  await forget.click({ trial: true })

  // The search screen has closed, so the back key leads to the home screen.
  await page.keyboard.press('Escape')
  await app.getByTestId('scene').click()
  await app.getByTestId('menu').click()
  await app.getByTestId('roles_manager').click()
  await app.getByText('书包').click()
  await app.getByTestId('name').click()
  await app.getByPlaceholder('请为这台设备命名').fill('围巾')
  await app.getByPlaceholder('请为这台设备命名').press('Enter')
  await app.getByTestId('name').getByText('围巾').waitFor()
  await app.getByTestId('screen-off').click()
  await app.getByText('5分钟').click()
  await app.getByTestId('screen-off').getByText('5分钟').waitFor()
  await app.getByText('不显示').click()
  const device = stage.sandbox.records.devices.find(({ name }) => name === '围巾')!
  await expect.poll(() => device.showsSchedule).toBe(false)
  await app.getByTestId('unbind').click()
  await app.getByTestId('dialog-confirm').click()
  await app.getByTestId('TolviManagerPage').getByTestId('empty').waitFor()
  await shows('code')
  await page.context().close()
})

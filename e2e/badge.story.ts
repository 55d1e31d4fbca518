import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Badge } from '../simulator/badge/Badge'
import { openScreen, type Phone, picture, Stage } from './browser'

let stage: Stage
beforeAll(async () => {
  stage = await Stage.open()
})
afterAll(() => stage.close())

/** The system's question, or the app's. */
const answer = ({ app }: Phone, words: string) =>
  app.getByRole('alertdialog').getByRole('button', { name: words, exact: true }).click()

/** Takes a badge out of its box and switches it on. */
async function unpack({ page }: Phone) {
  const badges = page.getByTestId('badge')
  const before = await badges.count()
  await page.getByLabel('A badge from its box').click()
  const badge = badges.nth(before)
  await badge.click()
  await expect.poll(() => badge.getAttribute('aria-label')).toMatch(/^Tolvi-/)
  const name = (await badge.getAttribute('aria-label'))!
  const shows = (face: string) => expect.poll(() => badge.locator('..').getAttribute('data-face')).toBe(face)
  await shows('waiting')
  return { name, badge, shows }
}

/** Something goes wrong with the badges the next time. */
const spoil = ({ page }: Phone, trouble: Badge['trouble']) =>
  page.evaluate(wish => {
    for (const badge of window.surroundings!.devices) (badge as Badge).trouble = wish
  }, trouble)

/** Sends the badge into the phone's own Wi-Fi. */
async function provision(phone: Phone, name: string, password: string, permit?: string) {
  const { app } = phone
  await app.getByTestId(`join-${name}`).click()
  // An iPhone tells the name of its network to those who may know where it is.
  if (permit) await answer(phone, permit)
  await app.getByPlaceholder('请输入Wi-Fi密码').fill(password)
  await app.getByTestId('provision').click()
}

/** The role that is at home now goes onto the badge, and speaks from there. */
async function putRoleOn({ page, app }: Phone, { shows }: Awaited<ReturnType<typeof unpack>>) {
  await app.getByTestId('device').click()
  await app.getByTestId('device-confirm').click()
  await shows('role')
  await expect.poll(() => page.getByTestId('badge-words').first().textContent()).toMatch(/\S/)
}

/** Where badges take a quarter of their time. */
const CHINA = { market: 'china', badges: '0.25' } as const

test('on an iPhone a new badge gets a network, an owner and a role; a computer is signed in after a no', async () => {
  const phone = await stage.phoneOf({ mobile: '+8613800000001' }, { os: 'ios', ...CHINA })
  const { page, app } = phone
  const own = await unpack(phone)
  const { name, badge, shows } = own
  const other = await unpack(phone)
  await openScreen(phone, 'TolviManagerPage')
  await app.getByTestId('empty').waitFor()

  // Neither without the permission nor without Bluetooth; the page goes on by itself once both are there.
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
  await shows('refused')
  await app.getByText('蓝牙配网').click()
  await spoil(phone, 'loses the link in a transfer')
  await provision(phone, name, 'moonlight')
  await app.getByText('蓝牙连接失败，请重试').waitFor()
  await page.getByLabel(`Carry ${name} away or back`).click()
  // What was typed is still there.
  await app.getByTestId('provision').click()
  await shows('code')
  await other.shows('waiting')

  await app.getByText('添加Tolvi').last().click()
  await answer(phone, 'Allow')
  await badge.click()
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
    await computer.click()
  }
  await scan()
  await answer(phone, '取消')
  await app.getByRole('alertdialog').waitFor({ state: 'detached' })
  await page.keyboard.press('Escape')
  await app.getByTestId('ScanModal').waitFor({ state: 'detached' })
  await scan()
  await answer(phone, '登录到电脑')
  await app.getByText('登录成功').waitFor()
  expect(await computer.getAttribute('aria-label')).toContain('signed in')
  await page.context().close()
})

test('on an Android phone a new badge is named, says hello, and is found again when it has lost its network', async () => {
  const phone = await stage.phoneOf({ mobile: '+8613800000002' }, { os: 'android', ...CHINA })
  const { page, app } = phone
  const own = await unpack(phone)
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

  // Somebody changes the password of its Wi-Fi.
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
  await join.click()
  await app.getByTestId('wifi-Lamplighter').click()
  await app.getByPlaceholder('请输入Wi-Fi密码').fill('starlight')
  // It is said for a moment only.
  const success = app.getByText('网络连接成功').waitFor()
  await app.getByTestId('join').click()
  await app.getByTestId('changing-network').last().waitFor()
  await Promise.all([success, picture(phone, 'badge-changes-network')])
  await app.getByTestId('NetworkInputPage').waitFor({ state: 'detached' })
  await shows('role')
  await page.context().close()
})

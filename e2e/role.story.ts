import fs from 'node:fs'
import { createRequire } from 'node:module'
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader'
import { giveCommonPast } from '../sandbox/Past'
import { Viewpoint } from '../sandbox/Viewpoint'
import { openScreen, openStage, type Phone, picture, SMALL_WITH_KEYS } from './browser'
import { letters, readAnswer } from './readAnswer'
import { say } from './talking'

const VELA = { characterNo: 'C1006', roleId: '1006' }

const stage = await openStage({ pace: 0.1 })
const wasm = createRequire(import.meta.url).resolve('zxing-wasm/reader/zxing_reader.wasm')
prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(fs.readFileSync(wasm)).buffer } })

/** Sends a message and returns the answer as stored on the server. */
async function talk(phone: Phone, text: string): Promise<string> {
  const { app } = phone
  // The controls appear only after a tap on the scene.
  const isTouched = await app.getByTestId('chat-text-entry').or(app.getByTestId('chat-input')).isVisible()
  if (!isTouched) await app.getByTestId('scene').click()
  await say(phone, text)
  await readAnswer(stage, phone, text)
  const rounds = [...stage.sandbox.chats].flatMap(({ person }) => person.rounds)
  return rounds.findLast(({ said }) => said === text)!.answered
}

/** Returns the text of the QR code on the saved poster. */
async function scanPoster({ page, app }: Phone): Promise<string> {
  const saved = page.waitForEvent('download')
  await app.getByTestId('role-share-save').click()
  const [code] = await readBarcodes(new Blob([fs.readFileSync(await (await saved).path())]))
  return code?.text ?? ''
}

test('from a link to a role that knows one’s name and speaks as one likes', {
  timeout: 240_000,
}, async () => {
  const phone = await stage.phoneOf({ diamonds: 60 }, { os: 'ios' })
  const { app, person } = phone
  await app.getByTestId('scene').waitFor()
  await openScreen(phone, 'RoleDetailNewPage', VELA)
  await app.getByTestId('like').click()
  await app.getByTestId('like').and(app.locator('[aria-pressed=true]')).waitFor()
  await picture(phone, 'role-1-met')

  // With too few diamonds the app offers to buy more, then returns to the role.
  await app.getByTestId('unlock').click()
  await app.getByTestId('AlertDialog').getByTestId('dialog-confirm').click()
  await app.getByTestId('recharge').click()
  await app.getByTestId('checkout-pay').click()
  await app.getByTestId('leave').click()
  await app.getByTestId('MyDiamondPage').waitFor({ state: 'detached' })
  await app.getByTestId('unlock').click()

  const next = app.getByTestId('role-unlocked-next')
  await next.waitFor()
  expect(await scanPoster(phone)).toMatch(/\/share\?role=C1006/)
  await picture(phone, 'role-2-unlocked')
  await next.click()
  await app.getByTestId('nickname').fill('Robin')
  await app.getByTestId('nickname').press('Enter')
  await picture(phone, 'role-3-card')
  await app.getByTestId('save').click()
  await app.getByTestId('IdsPage').waitFor({ state: 'detached' })
  expect(person).toMatchObject({ role: 1006, diamonds: 40 })
  expect(await talk(phone, 'Tell me a joke')).toContain('Robin')

  await openScreen(phone, 'RoleSettingNewPage', VELA)
  stage.sandbox.trouble.refuse('/api/badge/user/identityCard/save', 2106, 'unsafe words')
  const name = app.getByTestId('my-name')
  await expect.poll(() => name.inputValue()).toBe('Robin')
  await name.fill('小林')
  const voiceCorrection = app.getByTestId('voice-correction')
  // The keyboard covers it until the user scrolls.
  await voiceCorrection.evaluate(node => node.scrollIntoView({ block: 'start' }))
  await voiceCorrection.click()
  // The name is saved when its field loses the focus. The resulting error dialog is above the editor that was just
  // opened.
  await app.getByText('OK', { exact: true }).click()
  await app.getByText('Complete', { exact: true }).click()
  await app.getByTestId('bracket-1').click()
  await app.getByText('Setup successful').waitFor()
  await app.getByTestId('text-language').click()
  await app.getByText('简体中文').click()
  await expect
    .poll(() => person.ties?.[1006]?.wishes)
    .toMatchObject({ bracketTts: 1, dialogueTextLanguage: 'zh-CN' })
  await picture(phone, 'role-4-settings')
  await app.getByTestId('RoleSettingNewPage').getByTestId('back').click()
  await app.getByTestId('RoleSettingNewPage').waitFor({ state: 'detached' })
  // The role sometimes begins with the user's name.
  expect(letters(await talk(phone, 'What do you like?'))).toMatch(/^（.+）(Robin，)?\p{Script=Han}/u)
  await picture(phone, 'role-5-answer')
  await phone.page.context().close()
})

test('a card, a refusal, and a socket that drops between unlocking and activating', async () => {
  const certified = { name: '王小明', idNumber: '110***********0018' }
  const phone = await stage.phoneOf(
    { certified },
    { os: 'android', market: 'china', lang: 'zh-CN', ...SMALL_WITH_KEYS },
  )
  const { app, page, person } = phone
  const { sandbox } = stage
  await app.getByTestId('scene').waitFor()
  for (const card of ['exchange', 'trial'])
    await page.request.post(`${sandbox.address}/sandbox/prop`, { data: { card } })
  // The user has talked to this role once, but no longer has it.
  giveCommonPast(person, sandbox.cast.find(1005)!, new Viewpoint(sandbox.address, 'zh-CN'), 1)
  await openScreen(phone, 'RoleHistoryPage')
  await app.getByTestId('role-1005').click()
  sandbox.trouble.refuse('/api/badge/role/unlock', 4290, '稍后再试')
  await app.getByTestId('unlock').click()
  await picture(phone, 'role-6-ways')
  await app.getByTestId('unlock-confirm').click()
  await app.getByText('稍后再试').waitFor()
  await app.getByTestId('unlock').click()
  await app.getByTestId('unlock-prop-5').click()
  await app.getByTestId('unlock-confirm').click()
  const next = app.getByTestId('role-unlocked-next')
  await next.waitFor()
  // On a small screen all of it stands between the camera and the navigation keys. A click before could scroll.
  const box = async (view: Locator) => (await view.boundingBox())!
  const [status, keys] = [await box(app.locator('#status')), await box(app.locator('#keys'))]
  const heading = app.getByTestId('role-share').getByText('已解锁').first()
  const bottomOf = async (view: Locator) => {
    const { y, height } = await box(view)
    return y + height
  }
  await expect.poll(() => bottomOf(next)).toBeLessThanOrEqual(keys.y)
  expect((await box(heading)).y).toBeGreaterThanOrEqual(status.y + status.height)
  await next.click()

  // Leaving the form doesn't undo the unlocking.
  await app.getByTestId('IdsPage').getByTestId('back').click()
  await app.getByTestId('AlertDialog').getByTestId('dialog-confirm').click()
  sandbox.trouble.drop()
  sandbox.trouble.refuse('/api/user/userToyDevice/activate', 500, '再试一次')
  await app.getByTestId('start-chat').click()
  await app.getByText('再试一次').waitFor()
  await app.getByText('再试一次').waitFor({ state: 'detached' })
  await app.getByTestId('start-chat').click()
  await app.getByTestId('RoleDetailNewPage').waitFor({ state: 'detached' })
  expect(person).toMatchObject({ role: 1005, diamonds: 200, props: [{ type: 3 }] })
  expect(await talk(phone, '你好')).toMatch(/\p{Script=Han}/u)
  await picture(phone, 'role-7-home')
  await page.context().close()
})

import path from 'node:path'
import { expect, test } from 'vitest'
import { finishWorks } from '../sandbox/works/works'
import { atRest, openScreen, openStage, type Phone, picture, pressSlowly, SMALL_WITH_KEYS } from './browser'
import { lookUp, say } from './talking'

const stage = await openStage()
stage.sandbox.trouble.habits = ['behind', 'expiring']

const PORTRAIT = path.join(import.meta.dirname, '../sandbox/world/media/girl/outfit-1/portrait.webp')

/** Selects a picture from the gallery. */
async function choosePicture({ page, app }: Phone, place: string) {
  await app.getByTestId(place).click()
  const chooser = page.waitForEvent('filechooser')
  await app.getByText('Select from your photo library').click()
  await (await chooser).setFiles(PORTRAIT)
}

/** Enters a long text in the full-screen editor. */
async function write({ app }: Phone, field: string, text: string, meanwhile = async () => {}) {
  await app.getByTestId(field).click()
  const editor = app.getByTestId('TextInputModal')
  await editor.getByRole('textbox').fill(text)
  await meanwhile()
  await expect.poll(() => editor.getByRole('textbox').inputValue()).toBe(text)
  await editor.getByText('Complete').click()
  await editor.waitFor({ state: 'detached' })
}

async function chooseVoice({ app }: Phone, name: string) {
  await app.getByTestId('field-voice').click()
  await app.getByText(name).click()
  await app.getByTestId('voice-confirm').click()
  await app.getByTestId('PickerSoundModal').waitFor({ state: 'detached' })
}

test('a picture, a name, a voice and a few words: a minute later somebody new talks', async () => {
  // The phone's clock is 20 minutes slow.
  const phone = await stage.phoneOf({ diamonds: 50 }, { os: 'ios', clock: '-20' })
  const { app, person } = phone
  await openScreen(phone, 'MyWorkPage')
  await app.getByTestId('create-first').click()
  await app.getByTestId('field-name').fill('Juniper')
  await chooseVoice(phone, 'Morning bell')
  await write(phone, 'field-roleSetting', 'A cheerful beekeeper by the sea. #unsafe')

  // Two crops: first the portrait, then the round avatar.
  await choosePicture(phone, 'quick-portrait')
  const crop = app.getByTestId('PictureCropModal')
  await crop.getByTestId('crop-picture').waitFor()
  await picture(phone, 'create-crop')
  await crop.getByText('next').click()
  // The button replaces "next" in the same place, so a quick second press is ignored.
  await pressSlowly(crop.getByText('Complete'))
  await app.getByTestId('quick-portrait').getByText('dialogue drawing').waitFor({ state: 'detached' })

  await app.getByTestId('create-role').click()
  await app.getByTestId('NoticeAlert').getByText('「Character setting」').waitFor()
  await app.getByTestId('NoticeAlert').getByText('OK').click()
  await app.getByText('Content violation').waitFor()
  await write(phone, 'field-roleSetting', 'A cheerful beekeeper by the sea.')
  await picture(phone, 'create-quick')
  await app.getByTestId('create-role').click()
  await app.getByTestId('AlertDialog').getByText('Cancel').click()
  person.diamonds = 100
  await app.getByTestId('create-role').click()

  const work = app.getByRole('button', { name: /^Juniper/ })
  await expect.poll(() => work.getAttribute('aria-label')).toBe('Juniper, Generating')
  await picture(phone, 'create-works')
  expect(person.diamonds).toBe(40)

  finishWorks([person])
  await app.getByTestId('tab-2').click()
  await expect.poll(() => work.getAttribute('aria-label')).not.toContain('Generating')
  await work.click()
  await app.getByTestId('start-chat').click()
  await expect.poll(() => person.role).toBe(person.works![0]!.id)
  await app.getByTestId('scene').click()
  await say(phone, 'Hello, Juniper!')
  const { lines, pictures } = stage.sandbox.cast.find(person.role)!
  expect(lines.map(({ id }) => id)).toContain('lively-hello')
  // An empty picture would have a few hundred bytes.
  const figure = await fetch(stage.sandbox.address + pictures.cutout)
  expect((await figure.arrayBuffer()).byteLength).toBeGreaterThan(10_000)
  await lookUp(phone)
  await app.getByTestId('share').click()
  // The role has neither age nor occupation.
  await app.getByTestId('share-content').getByText('Female', { exact: true }).waitFor()
  await phone.page.context().close()
})

test('an expert is led through four steps, may leave in the middle, and changes what is out', async () => {
  const phone = await stage.phoneOf({ diamonds: 400 }, { os: 'android', ...SMALL_WITH_KEYS })
  const { app, page, person } = phone
  await openScreen(phone, 'MyWorkPage')
  await app.getByTestId('create-first').click()
  await app.getByTestId('switch-mode').click()
  await choosePicture(phone, 'full-body')
  await expect.poll(() => person.works?.length).toBe(1)
  finishWorks([person])
  const next = app.getByTestId('step-next')
  await next.click()
  const openAnew = () => page.getByRole('button', { name: 'Another text size' }).click()
  await write(phone, 'persona-notes', 'Her name is Hazel, 31 years old. She mends lamps.', openAnew)

  // Leaves the form, and continues with the saved draft.
  await app.getByTestId('persona-expand').click()
  const name = app.getByTestId('field-baseInfo_name')
  await name.fill('Haze')
  // Android opens the editor anew: with this role, not with another new one.
  await openAnew()
  await expect.poll(() => name.inputValue()).toBe('Haze')
  await name.fill('Hazel')
  await page.keyboard.press('Escape') // closes the keyboard
  await page.keyboard.press('Escape')
  await app.getByTestId('AlertDialog').getByText('Save and return').waitFor()
  await app.getByTestId('AlertDialog').getByText('OK').click()
  await app.getByRole('button', { name: 'Hazel, draft' }).click()
  await next.click()
  await write(phone, 'persona-notes', 'Her name is Hazel, 31 years old. She mends lamps.')
  await app.getByTestId('persona-write').click()
  await app.getByTestId('ConfirmDialog').getByText('OK').click()
  await expect.poll(() => person.works![0]!.notes?.readyAt).toBeLessThan(Number.MAX_SAFE_INTEGER)
  finishWorks([person])
  await app.getByTestId('ConfirmDialog').waitFor({ state: 'detached' })
  await next.click()
  await chooseVoice(phone, 'Old harbour')
  await next.click()

  await write(phone, 'field-authorNote', 'Ask about the lamp first.')
  for (const name of ['Create now, Imagery', 'Create now, Character avatar']) {
    await app.getByRole('button', { name }).click()
    await app.getByText('AI generated').click()
    await app.getByTestId('detail-order').click()
    await app.getByTestId('DetailImageModal').waitFor({ state: 'detached' })
  }
  finishWorks([person])
  await expect.poll(() => app.getByText('Modify picture').count()).toBe(2)
  await app.getByTestId('detail-preview').click()
  await app.getByTestId('RoleDetailPage').getByText('Ask about the lamp first.').waitFor()
  await picture(phone, 'create-preview')
  await page.keyboard.press('Escape')
  await next.click()
  await app.getByRole('button', { name: 'Hazel, Generating' }).waitFor()
  expect(person.diamonds).toBe(400 - 10 - 5 - 30 - 60)

  finishWorks([person])
  await app.getByTestId('tab-2').click()
  await app.getByRole('button', { name: 'Hazel, Published' }).click()
  await app.getByTestId('edit').click()
  await app.getByTestId('AlertDialog').getByText('OK').click()
  await app.getByTestId('save-draft').waitFor()
  await page.keyboard.press('Escape')
  await page.keyboard.press('Escape')
  await app.getByText('management').click()
  await app.getByRole('checkbox', { name: 'Hazel, Published' }).click()
  await app.getByTestId('works-delete').click()
  await app.getByTestId('AlertDialog').getByText('OK').click()
  await expect.poll(() => person.works).toEqual([])
  await page.context().close()
})

test('a photo for which the system ended the app is there when its form opens again', async () => {
  const phone = await stage.phoneOf({}, { os: 'android', memory: 'little' })
  const { app, page } = phone
  await openScreen(phone, 'RoleCreatePage')
  await choosePicture(phone, 'quick-portrait')
  await app.getByTestId('RoleCreatePage').waitFor({ state: 'detached' })
  await app.getByTestId('ChatPage').waitFor()
  await openScreen(phone, 'RoleCreatePage')
  await app.getByTestId('PictureCropModal').getByTestId('crop-picture').waitFor()
  await page.context().close()
})

test.each(['ios', 'android'] as const)('%s: nothing covers the field that is written into', async os => {
  const phone = await stage.phoneOf({}, { os })
  const { app, page } = phone
  await openScreen(phone, 'VoiceCreatePage')
  const field = app.getByRole('textbox').last()
  await field.focus()
  await atRest(app.locator('#keyboard'))
  const isSeen = () =>
    field.evaluate(node => {
      const { left, right, bottom } = node.getBoundingClientRect()
      return document.elementFromPoint((left + right) / 2, bottom - 2) === node
    })
  await expect.poll(isSeen).toBe(true)
  await page.context().close()
})

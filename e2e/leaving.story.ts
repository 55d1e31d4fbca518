import { afterAll, beforeAll, expect, test } from 'vitest'
import type { ScreenName } from '../src/navigation/Screens'
import { openScreen, type Phone, Stage } from './browser'

let stage: Stage
beforeAll(async () => {
  stage = await Stage.open()
})
afterAll(() => stage.close())

/** A finger pulls the screen away from the left edge. */
async function swipe({ page, app }: Phone, screen: ScreenName) {
  // Once it stands still.
  await app.getByTestId(screen).getByTestId('back').click({ trial: true })
  const { x, y, width, height } = (await page.locator('iframe').boundingBox())!
  await page.mouse.move(x + 4, y + height / 2)
  await page.mouse.down()
  await page.mouse.move(x + width * 0.8, y + height / 2, { steps: 5 })
  await page.mouse.up()
}
const pressBack = ({ app }: Phone) => app.evaluate(() => window.phone?.back())
const tapArrow = ({ app }: Phone, screen: ScreenName) => app.getByTestId(screen).getByTestId('back').click()

type Way = (phone: Phone, screen: ScreenName) => Promise<unknown>
const WAYS: Record<'ios' | 'android', Way[]> = { ios: [swipe, tapArrow], android: [pressBack, tapArrow] }

const ROLE = { roleId: '1001', characterNo: 'C1001' }
const propsOf = (screen: ScreenName) => (screen === 'RoleCreatePage' ? {} : ROLE)

/** Where words would be lost, and a field for some of them. */
const WRITTEN: [ScreenName, field: string][] = [
  ['RoleCreatePage', 'field-name'],
  ['IdsPage', 'nickname'],
  ['CostumeCreatePage', 'outfit-name'],
  ['VoiceCreatePage', 'sound name'],
  ['IdentifyPage', 'id-name'],
]

const PHONES = [{ os: 'ios' }, { os: 'android' }] as const

test.concurrent.each(PHONES)('every way out asks before words are lost: $os', async ({ os }) => {
  const phone = await stage.phoneOf({}, { os })
  const { app } = phone
  const dialog = app.getByTestId('AlertDialog')
  for (const [screen, field] of WRITTEN) {
    const view = app.getByTestId(screen)
    const words = view.getByTestId(field).or(view.getByLabel(field)).first()
    // Where nothing was written nobody asks.
    await openScreen(phone, screen, propsOf(screen))
    await words.waitFor()
    await WAYS[os][0]!(phone, screen)
    await view.waitFor({ state: 'detached' })

    await openScreen(phone, screen, propsOf(screen))
    await words.fill('Fern')
    await words.blur()
    for (const leave of WAYS[os]) {
      await leave(phone, screen)
      await dialog.getByTestId('dialog-cancel').click()
      await dialog.waitFor({ state: 'detached' })
      expect(await words.inputValue()).toBe('Fern')
    }
    await WAYS[os][0]!(phone, screen)
    await dialog.getByTestId('dialog-confirm').click()
    await view.waitFor({ state: 'detached' })
  }
  await phone.page.context().close()
})

// One after the other: the servers refuse whoever comes next.
test.each(PHONES)('every way out of the settings saves what was typed: $os', async ({ os }) => {
  const phone = await stage.phoneOf({}, { os })
  const { app, person } = phone
  const view = app.getByTestId('RoleSettingNewPage')
  for (const [index, leave] of WAYS[os].entries()) {
    const name = `Fern${index}`
    await openScreen(phone, 'RoleSettingNewPage', ROLE)
    // It is saved as soon as the field is left, if that works.
    stage.sandbox.trouble.refuse('/api/badge/user/identityCard/save', 500, `${name} refused`)
    await view.getByTestId('my-name').fill(name)
    await view.getByTestId('my-name').blur()
    await app.getByText(`${name} refused`).waitFor()
    await leave(phone, 'RoleSettingNewPage')
    await view.waitFor({ state: 'detached' })
    expect(JSON.stringify(person.ties?.[1001])).toContain(name)
  }
  await phone.page.context().close()
})

test.each(PHONES)(
  'who doesn’t say who they are gets past the square, not back to it: $os',
  async ({ os }) => {
    const phone = await stage.phoneOf({}, { os })
    const { app } = phone
    for (const leave of WAYS[os]) {
      await openScreen(phone, 'SquarePage')
      await openScreen(phone, 'IdentitySelectPage', { fromPage: 'SquarePage' })
      await leave(phone, 'IdentitySelectPage')
      await app.getByTestId('SquarePage').waitFor({ state: 'detached' })
    }
    await phone.page.context().close()
  },
)

import { expect, test } from 'vitest'
import type { Work } from '../sandbox/works/Work'
import type { ScreenName } from '../src/navigation/Screens'
import { linkTo, openScreen, openStage, type Phone } from './browser'

const stage = await openStage()

/** Swipes the screen away from the left edge. */
async function swipe({ page, app }: Phone, screen: ScreenName) {
  // Waits for the end of the animation.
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

/** A user's role with a picture: its form can be saved, unlike an empty one. */
const begun: Work = {
  id: 9000,
  characterNo: 'U9000',
  changedAt: 0,
  source: 1,
  outfits: [],
  quick: { portrait: 'girl/outfit-1/portrait.webp', answers: {} },
}

/** Screens with unsaved text: their props, and a field to fill in. */
const WRITTEN: [ScreenName, props: object, field: string][] = [
  ['RoleCreatePage', {}, 'field-name'],
  ['RoleCreatePage', { characterNo: begun.characterNo }, 'field-name'],
  ['IdsPage', ROLE, 'nickname'],
  ['CostumeCreatePage', ROLE, 'outfit-name'],
  ['VoiceCreatePage', {}, 'sound name'],
  ['IdentifyPage', {}, 'id-name'],
  ['CustomTopicPage', { title: 'Hobbies' }, 'topic-0'],
  ['RoleSettingNewPage', ROLE, 'who-am-i'],
  ['RoleSettingPage', ROLE, 'voice-correction'],
]

const home = (phone: Phone) => linkTo(phone, 'pushMultiPage?pageName=ChatPage')
const HOMEWARD: ((phone: Phone) => string)[] = [
  home,
  phone => linkTo(phone, 'switchToTab'),
  phone => linkTo(phone, `openapp?url=${encodeURIComponent(home(phone))}`),
]

const PHONES = [{ os: 'ios' }, { os: 'android' }] as const

test.concurrent.each(PHONES)(
  'every way out asks before words are lost, and keeps nobody who is offline: $os',
  async ({ os }) => {
    const phone = await stage.phoneOf({ works: [structuredClone(begun)] }, { os })
    const { app, page } = phone
    const dialog = app.getByTestId('AlertDialog')
    const answer = async (button: 'cancel' | 'confirm') => {
      // Offline, saving fails: the second question offers to leave without it.
      const first = dialog.getByText('Save and return')
      const last = dialog.getByText('Leave without saving?').or(dialog.getByText('Reminder'))
      await first.or(last).waitFor()
      if (await first.isVisible()) await dialog.getByTestId('dialog-confirm').click()
      await last.waitFor()
      await dialog.getByTestId(`dialog-${button}`).click()
      await dialog.waitFor({ state: 'detached' })
    }
    for (const [index, [screen, props, field]] of WRITTEN.entries()) {
      const view = app.getByTestId(screen)
      const words = view.getByTestId(field).or(view.getByLabel(field)).first()
      // Without changes the screen closes at once.
      await openScreen(phone, screen, props)
      await words.waitFor()
      await WAYS[os][0]!(phone, screen)
      await view.waitFor({ state: 'detached' })

      await openScreen(phone, screen, props)
      await words.waitFor()
      await page.locator('#offline').click()
      const isField = await words.evaluate(node => node.matches('input, textarea'))
      if (isField) await words.fill('Fern')
      else {
        const editor = app.getByTestId('TextInputModal')
        await words.click()
        await editor.getByRole('textbox').fill('Fern')
        await editor.getByText('Complete').click()
        await editor.waitFor({ state: 'detached' })
      }
      const link: Way = () =>
        app.evaluate(address => window.phone?.openLink(address), HOMEWARD[index % HOMEWARD.length]!(phone))
      const [one, other] = index % 2 ? WAYS[os] : WAYS[os].toReversed()
      for (const leave of [one!, link]) {
        if (isField) await words.blur()
        await leave(phone, screen)
        await answer('cancel')
        expect(isField ? await words.inputValue() : await words.textContent()).toContain('Fern')
      }
      await other!(phone, screen)
      await answer('confirm')
      await view.waitFor({ state: 'detached' })
      await page.locator('#offline').click()
    }
    await phone.page.context().close()
  },
)

// Not concurrent: the refused request could come from the other phone.
test.each(PHONES)('every way out of the settings saves what was typed: $os', async ({ os }) => {
  const phone = await stage.phoneOf({}, { os })
  const { app, person } = phone
  const view = app.getByTestId('RoleSettingNewPage')
  for (const [index, leave] of WAYS[os].entries()) {
    const name = `Fern${index}`
    await openScreen(phone, 'RoleSettingNewPage', ROLE)
    // The field is saved when it loses the focus. That fails here, so closing the screen has to save it.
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

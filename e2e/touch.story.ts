import { expect, test } from 'vitest'
import type { Person } from '../sandbox/Records'
import { cat } from '../sandbox/world/roles/cat'
import { fox } from '../sandbox/world/roles/fox'
import type { Role } from '../sandbox/world/types'
import { openStage, type Phone, type PhoneOptions, picture } from './browser'
import { handsOn, isHeard, pinch, touch, turn } from './touching'

const stage = await openStage()

type Home = Phone & { person: Person }

/** Starts the touch mode, and closes its instructions. */
async function begin(role: Role, options: PhoneOptions): Promise<Home> {
  const home = await stage.phoneOf({ role: role.id }, options)
  const { app } = home
  await app.getByTestId('scene').click()
  await app.getByTestId('interaction').click()
  await app.getByTestId('interaction-tutorial-close').click()
  return home
}

const said = ({ person }: Home) => person.rounds.map(round => round.said)

/** Repeats the gesture, which may be too slow on a busy machine. */
const feels = (home: Home, role: Role, part: string, words: string) =>
  expect
    .poll(
      async () => {
        if (said(home).at(-1) !== words) await touch(home, role, part)
        return said(home).at(-1)
      },
      { timeout: 120_000, interval: 2000 },
    )
    .toBe(words)

test('a role feels hands where she is seen, near or far, upright or lying, and goes back to talking', async () => {
  const home = await begin(fox, { os: 'ios' })
  const { page, app } = home
  await feels(home, fox, 'light', 'I touch your light.')
  await picture(home, 'touch')
  // Zooms in with two fingers.
  await pinch(home, -20)
  await feels(home, fox, 'sleeve', 'I lift your sleeve. What is in there?')
  await turn(home)
  await feels(home, fox, 'head', 'I stroke your head.')
  await turn(home)
  await app.getByTestId('interaction-exit').click()
  await app.getByTestId('chat-text-entry').waitFor()
  await page.context().close()
})

test('who holds the button speaks to the role, and who slides away says nothing', async () => {
  const home = await begin(cat, { os: 'android' })
  const { page, app } = home
  await page.context().grantPermissions(['microphone'])
  await feels(home, cat, 'light', 'I touch your light.')
  await app.getByTestId('interaction-voice-toggle').click()
  const button = app.getByTestId('interaction-hold-conversation')
  const overlay = app.getByTestId('interaction-recording')
  const hold = async () => {
    await button.hover()
    await page.mouse.down()
    await overlay.waitFor()
  }
  stage.sandbox.heardNext = 'Tell me a story.'
  await hold()
  await isHeard(home)
  await picture(home, 'touch-speaking')
  await page.mouse.up()
  await expect.poll(() => said(home)).toContain('Tell me a story.')

  const { x, y } = (await button.boundingBox())!
  stage.sandbox.heardNext = 'And another.'
  const fingers = await handsOn(home)
  const thumb: [number, number] = [x + 40, y + 20]
  await fingers({ thumb })
  await isHeard(home)
  // The other hand strokes the role. Its distance stays the same: the browser would zoom the page.
  await fingers({ thumb, other: [x - 133, y - 80] })
  await fingers({ thumb, other: [x + 40, y - 180] })
  await picture(home, 'touch-both-hands')
  await fingers({ thumb })
  await fingers({})
  await expect.poll(() => said(home)).toContain('And another.')

  await hold()
  await page.mouse.move(x + 40, y - 200, { steps: 5 })
  await page.mouse.up()
  await overlay.waitFor({ state: 'hidden' })
  const before = said(home)
  stage.sandbox.heardNext = 'Another one.'
  await hold()
  await isHeard(home)
  await page.mouse.up()
  await expect.poll(() => said(home)).toContain('Another one.')
  expect(said(home)).toEqual([...before, 'Another one.'])
  await app.evaluate(() => window.phone?.back())
  await app.getByTestId('chat-text-entry').waitFor()
  await page.context().close()
})

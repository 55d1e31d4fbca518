import fs from 'node:fs'
import { createRequire } from 'node:module'
import type { AxeResults, RunOptions } from 'axe-core'
import { expect, test } from 'vitest'
import { MINUTE, SECOND } from '../src/core/time'
import { openScreen, openStage, type Phone } from './browser'
import { screensIn, VISITS, type VisitedScreen, type World, worldOf } from './visits'

const axe = fs.readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8')
const stage = await openStage()

/** Opens a screen, checks its text and accessibility, and closes it with the back key. */
async function visit(phone: Phone, name: VisitedScreen, world: World) {
  const { app } = phone
  const { props, isPicture, isGate } = VISITS[name]
  await openScreen(phone, name, props?.(world))
  const view = app.getByTestId(name)
  if (!isPicture) await view.filter({ hasText: /\S/ }).waitFor()
  const faults = () =>
    view.evaluate(async element => {
      const { axe } = window as unknown as { axe: { run(on: Element, how: RunOptions): Promise<AxeResults> } }
      const { violations } = await axe.run(element, { runOnly: ['wcag2a', 'wcag2aa'] })
      return violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`))
    })
  // Retries, because text has too little contrast while it fades in.
  let found = await faults()
  for (const until = Date.now() + MINUTE; found.length && Date.now() < until; ) found = await faults()
  if (found.length) throw new Error(found.join('\n'))
  if (isGate) return
  // The first presses may close a keyboard or dialog above the screen.
  for (let key = 0; key < 3 && (await view.count()); key++) {
    await app.evaluate(() => window.phone?.back())
    await view.waitFor({ state: 'detached', timeout: 5 * SECOND }).catch(() => {})
  }
  if (await view.count()) throw new Error('the back key doesn’t leave it')
}

test.concurrent.each([
  { os: 'ios', market: 'global' },
  { os: 'android', market: 'global' },
  { os: 'ios', market: 'china' },
  { os: 'android', market: 'china' },
] as const)(
  'every screen opens, can be read, and is left by the back key: $os, $market',
  async ({ os, market }) => {
    const phone = await stage.phoneOf({ diamonds: 200 }, { os, market })
    const { page, app, person } = phone
    await app.getByTestId('scene').waitFor()
    await app.evaluate(axe)

    const world = worldOf(stage, person)
    const faults: string[] = []
    let seen = ''
    page.on('pageerror', ({ message }) => faults.push(`${seen}: ${message}`))
    for (const name of screensIn(market)) {
      seen = name
      try {
        await visit(phone, name, world)
      } catch (error) {
        faults.push(`${name}: ${error instanceof Error ? error.message : error}`)
      }
      if (VISITS[name].isGate) break
      // Returns to the home screen, even after a failure.
      await openScreen(phone, 'ChatPage')
      await app.getByTestId(name).waitFor({ state: 'detached' })
    }
    expect(faults).toEqual([])
    await page.context().close()
  },
  10 * MINUTE,
)

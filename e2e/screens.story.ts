import fs from 'node:fs'
import { createRequire } from 'node:module'
import type { AxeResults, RunOptions } from 'axe-core'
import type { Page, Request } from 'playwright-core'
import { expect, test } from 'vitest'
import { MINUTE, SECOND } from '../src/core/time'
import { openScreen, openStage, type Phone } from './browser'
import { screensIn, VISITS, type VisitedScreen, type World, worldOf } from './visits'

const axe = fs.readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8')
const stage = await openStage()

interface Shift extends PerformanceEntry {
  sources: { node: Node | null; previousRect: DOMRect; currentRect: DOMRect }[]
}

/**
 * Runs in the app's window: notes what moves up or down by itself, for instance when something comes above it. What is
 * pushed out of the window has no width any more, and isn't noted.
 */
function noteMoves() {
  const moves: string[] = []
  Object.assign(window, { moves })
  new PerformanceObserver(list => {
    for (const { sources } of list.getEntries() as Shift[])
      for (const { node, previousRect: from, currentRect: to } of sources)
        if (to.width && Math.abs(to.y - from.y) > 8)
          moves.push(`moves by ${to.y - from.y}: ${node?.textContent?.slice(0, 80)}`)
  }).observe({ type: 'layout-shift' })
}

/** Returns what has moved since the last call. */
const takeMoves = ({ app }: Phone) =>
  app.evaluate(() => (window as unknown as { moves: string[] }).moves.splice(0))

/** Milliseconds in which the app draws an answer, or asks for more. */
const DRAWS = 200

/** Returns a function that resolves once the app has drawn all answers. */
function followAnswers(page: Page) {
  const awaited = new Set<Request>()
  let lastAt = 0
  const end = (request: Request) => {
    if (awaited.delete(request)) lastAt = Date.now()
  }
  page.on('request', request => request.url().includes('/api/') && awaited.add(request))
  page.on('requestfinished', end)
  page.on('requestfailed', end)
  return async () => {
    while (awaited.size || Date.now() - lastAt < DRAWS) await page.waitForTimeout(50)
  }
}

/** Opens a screen, checks its text and accessibility, and closes it with the back key. */
async function visit(phone: Phone, name: VisitedScreen, world: World, answers: () => Promise<void>) {
  const { app } = phone
  const { props, isPicture, isChanging, isGate } = VISITS[name]
  await takeMoves(phone)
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
  if (!isChanging) {
    await answers()
    found.push(...(await takeMoves(phone)))
  }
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
    await app.evaluate(noteMoves)
    // As long as real answers take: what they bring must not push away what people are about to press.
    stage.sandbox.trouble.latency = 250

    const answers = followAnswers(page)
    const world = worldOf(stage, person)
    const faults: string[] = []
    let seen = ''
    page.on('pageerror', ({ message }) => faults.push(`${seen}: ${message}`))
    for (const name of screensIn(market)) {
      seen = name
      try {
        await visit(phone, name, world, answers)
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

import type { Page } from 'playwright-core'
import { phoneOn, Stage } from '../../e2e/browser'
import { Scope } from '../../src/core/Scope'
import { openLine } from './line'
import { installProbe } from './probe'
import { inMs, median, type Row } from './Row'

const FEW = 6
const MANY = 300
const MOST = 1.5
const RUNS = 3
const STARTS = 10
/** Greatest allowed ratio of the slowest start to the median. */
const UNEVEN = 1.2
const { pause } = new Scope()
/** The scene is cached shortly after it was shown. */
const untilCached = () => pause(1000)

/** Waits until the role is visible: a frame of her clip is displayed and no loading view covers it. */
async function seen(page: Page) {
  const { app } = await phoneOn(page)
  await app.evaluate(() =>
    window.probe.shown(() => {
      const canvas = document.querySelector<HTMLCanvasElement>('[data-testid="ChatPage"] canvas')
      const isCovered = document.querySelector('[data-testid="cold-start"], [data-testid="role-switch"]')
      // A canvas is 300 pixels wide until the first frame sets its size.
      return canvas !== null && canvas.width !== 300 && !isCovered
    }),
  )
  return app
}

async function timeOf(work: () => Promise<unknown>) {
  const began = performance.now()
  await work()
  return performance.now() - began
}

/** Measures starts with a cached role: none of them may show the loading view. */
export async function starts(site: string): Promise<Row[]> {
  const stage = await Stage.open({ folder: site })
  const { page } = await stage.phoneOf()
  await page.addInitScript(installProbe)
  const times: number[] = []
  // The first run isn't counted: nothing is cached yet.
  for (let run = 0; run <= STARTS; run++) {
    const time = await timeOf(async () => {
      await page.reload()
      await seen(page)
    })
    if (run) times.push(time)
    await untilCached()
  }
  await stage.close()
  const [middle, worst] = [median(times), Math.max(...times)]
  return [
    {
      what: 'a known role moves',
      app: `${inMs(worst)} at worst`,
      beside: `${inMs(middle)} mostly`,
      compared: `${(worst / middle).toFixed(2)} times`,
      goal: `at most ${UNEVEN} times`,
      isReached: worst <= UNEVEN * middle,
    },
  ]
}

/** Starts the app of a user with `count` roles, and switches to two that aren't cached. */
async function visit(stage: Stage, count: number) {
  const { page, person } = await stage.phoneOf()
  await page.addInitScript(installProbe)
  const address = new URL(page.url())
  // The line matters, because some responses contain the list of all roles.
  const line = await openLine(Number(address.port))
  address.port = String(line.port)
  await page.goto(address.href)
  await seen(page)
  await untilCached()
  stage.sandbox.cast.fillHome(person, count)
  let pictures = 0
  page.on('request', request => {
    if (request.url().includes('avatar')) pictures++
  })
  const start = await timeOf(async () => {
    await page.reload()
    await seen(page)
  })
  const app = await seen(page)
  await app.getByTestId('scene').click()
  await app.getByTestId('current-role').click()
  // Users look at the list before they choose.
  await pause(3000)
  const turn = async (role: string) => {
    await app.getByTestId(role).click()
    return timeOf(async () => {
      await app.getByTestId('role-switch').waitFor()
      await seen(page)
    })
  }
  const turns = [await turn('role-1002'), await turn('role-1003')]
  await page.context().close()
  line.close()
  return { start, turns, pictures }
}

/** Compares a user with hundreds of roles to one with a few: starting and switching should take about the same time. */
export async function roles(site: string): Promise<Row[]> {
  const stage = await Stage.open({ folder: site })
  const visits: Record<typeof FEW | typeof MANY, Awaited<ReturnType<typeof visit>>[]> = {
    [FEW]: [],
    [MANY]: [],
  }
  // Alternates between both, so that other load on the machine affects them equally. The first run, which includes the
  // browser's own start, isn't counted.
  for (let run = 0; run <= RUNS; run++)
    for (const count of [FEW, MANY] as const) {
      const one = await visit(stage, count)
      if (run) visits[count].push(one)
    }
  await stage.close()
  const row = (what: string, timesOf: (one: (typeof visits)[typeof FEW][number]) => number[]): Row => {
    const [few, many] = ([FEW, MANY] as const).map(count => median(visits[count].flatMap(timesOf)))
    return {
      what,
      app: inMs(many!),
      beside: `${inMs(few!)} with ${FEW}`,
      compared: `${(many! / few!).toFixed(2)} times`,
      goal: `at most ${MOST} times`,
      isReached: many! <= MOST * few!,
    }
  }
  const [few, many] = ([FEW, MANY] as const).map(count =>
    median(visits[count].map(({ pictures }) => pictures)),
  )
  return [
    row(`start with ${MANY} roles`, ({ start }) => [start]),
    row('… and on to another one', ({ turns }) => turns),
    {
      what: '… and small pictures loaded meanwhile',
      app: String(many),
      beside: `${few} with ${FEW}`,
      compared: '',
    },
  ]
}

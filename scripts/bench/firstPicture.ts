import fs from 'node:fs'
import path from 'node:path'
import { type Phone, Stage } from '../../e2e/browser'
import { embed } from '../bundle'
import { root } from '../tools'
import { installProbe, type Probe } from './probe'
import { inMs, median, type Row } from './Row'

const RUNS = 9

declare global {
  interface Window {
    firstPicture?: ReturnType<Probe['shown']>
  }
}

/** The first screen stands, and its pictures are there. */
function watchFirstPicture() {
  window.firstPicture = window.probe.shown(() => {
    const screen = document.querySelector('[data-testid="ChatPage"]')
    return screen !== null && [...screen.querySelectorAll('img')].every(picture => picture.complete)
  })
}

/** The same site with an empty app in its phone. */
async function withEmptyApp(site: string): Promise<string> {
  const folder = path.join(root, 'build/bench/empty')
  fs.mkdirSync(folder, { recursive: true })
  await embed('scripts/bench/emptyApp.ts', path.join(folder, 'app.js'))
  fs.copyFileSync(path.join(site, 'index.html'), path.join(folder, 'index.html'))
  const phone = fs.readFileSync(path.join(site, 'phone.html'), 'utf8')
  const scripts = /<script src=.*<\/script>/
  if (!scripts.test(phone)) throw new Error('phone.html names no scripts')
  fs.writeFileSync(
    path.join(folder, 'phone.html'),
    phone
      .replace(scripts, '<script src="/app.js" defer></script>')
      .replace(/fetchAll\(\['.*'\]\)/, 'fetchAll([])'),
  )
  return folder
}

async function timeOf({ page, app }: Phone): Promise<number> {
  const began = await page.evaluate(() => performance.timeOrigin)
  const { seen } = await app.evaluate(() => window.firstPicture!)
  await page.context().close()
  return seen - began
}

/** From the frame's navigation to the first picture of a new phone, against an empty app in the same frame. */
export async function firstPicture(site: string): Promise<Row[]> {
  const stages = [await Stage.open({ folder: site }), await Stage.open({ folder: await withEmptyApp(site) })]
  const times: number[][] = [[], []]
  // In turn, so that a busy machine is as unfair to the one as to the other. The browser's own start doesn't count.
  for (let run = 0; run <= RUNS; run++)
    for (const [index, stage] of stages.entries()) {
      const time = await timeOf(await stage.phone({ frames: 'all' }, installProbe, watchFirstPicture))
      if (run) times[index]!.push(time)
    }
  for (const stage of stages) await stage.close()
  const [app, empty] = times.map(median) as [number, number]
  return [
    {
      what: 'first picture of a new phone',
      app: inMs(app),
      beside: `${inMs(empty)} with an empty app`,
      compared: `${(app / empty).toFixed(2)} times`,
      goal: 'at most 2 times',
      isReached: app <= 2 * empty,
    },
  ]
}

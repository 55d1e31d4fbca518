import fs from 'node:fs'
import path from 'node:path'
import { type Phone, phoneOn, Stage } from '../../e2e/browser'
import { embed } from '../bundle'
import { root } from '../tools'
import { installProbe, type Probe } from './probe'
import { inMs, median, type Row } from './Row'

const RUNS = 15
const MOST = 1.7

declare global {
  interface Window {
    firstPicture?: ReturnType<Probe['shown']>
  }
}

/** Runs in the page: waits until the first screen and its pictures are drawn. */
function watchFirstPicture() {
  window.firstPicture = window.probe.shown(() => {
    const screen = document.querySelector('[data-testid="ChatPage"]')
    return screen !== null && [...screen.querySelectorAll('img')].every(picture => picture.complete)
  })
}

/** Copies the site with an empty app in place of the real one. */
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
      .replace(/languages = {.*}/, 'languages = {}')
      .replace(/fetchAll\(\[.*\]\)/, 'fetchAll([])'),
  )
  return folder
}

async function timeOf({ page, app }: Phone): Promise<number> {
  const began = await page.evaluate(() => performance.timeOrigin)
  const { seen } = await app.evaluate(() => window.firstPicture!)
  return seen - began
}

/** Restarts the app after the role's scene was shown and cached. */
async function again({ page, app }: Phone): Promise<Phone> {
  await app.getByTestId('scene').waitFor()
  await page.reload()
  return phoneOn(page)
}

/** Measures the time from navigation to the first picture, compared with an empty app in the same frame. */
export async function firstPicture(site: string): Promise<Row[]> {
  const full = await Stage.open({ folder: site })
  const empty = await Stage.open({ folder: await withEmptyApp(site) })
  const times: Record<'fresh' | 'known' | 'empty', number[]> = { fresh: [], known: [], empty: [] }
  // Alternates between both, so that other load on the machine affects them equally. The first run, which includes the
  // browser's own start, isn't counted.
  for (let run = 0; run <= RUNS; run++) {
    const bare = await empty.phone({ frames: 'all' }, installProbe, watchFirstPicture)
    const phone = await full.phone({ frames: 'all' }, installProbe, watchFirstPicture)
    const now = {
      empty: await timeOf(bare),
      fresh: await timeOf(phone),
      known: await timeOf(await again(phone)),
    }
    for (const { page } of [bare, phone]) await page.context().close()
    if (run) for (const [what, time] of Object.entries(now)) times[what as keyof typeof now].push(time)
  }
  for (const stage of [full, empty]) await stage.close()
  const beside = median(times.empty)
  const row = (what: string, app: number): Row => ({
    what,
    app: inMs(app),
    beside: `${inMs(beside)} with an empty app`,
    compared: `${(app / beside).toFixed(2)} times`,
    goal: `at most ${MOST} times`,
    isReached: app <= MOST * beside,
  })
  return [
    row('first picture of a new phone', median(times.fresh)),
    row('… of one that knows its role', median(times.known)),
  ]
}

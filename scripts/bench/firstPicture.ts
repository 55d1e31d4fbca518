import fs from 'node:fs'
import path from 'node:path'
import { type Phone, phoneOn, Stage } from '../../e2e/browser'
import { embed } from '../bundle'
import { root } from '../tools'
import { installProbe, type Probe } from './probe'
import { inMs, median, type Row } from './Row'

const RUNS = 15
const MOST = 1.5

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
      .replace(/further = '.*'/, "further = ''"),
  )
  return folder
}

async function timeOf({ page, app }: Phone): Promise<number> {
  const began = await page.evaluate(() => performance.timeOrigin)
  const { seen } = await app.evaluate(() => window.firstPicture!)
  return seen - began
}

/**
 * Starts a new phone: in a browser that still has to compile the app; with the compiled code, as on phones, but nothing
 * stored; and with the role's scene cached.
 */
async function startsOf(stage: Stage) {
  let phone = await stage.phone({ frames: 'all' }, installProbe, watchFirstPicture)
  const uncompiled = await timeOf(phone)

  const { page } = phone
  const address = page.url()
  const { origin } = new URL(address)
  const browser = await page.context().newCDPSession(page)
  // The browser stores the compiled code at the second start, and uses it from the third on.
  for (const _start of ['second', 'third']) {
    // Closes the app first, because it could store something meanwhile.
    await page.goto('about:blank')
    await browser.send('Storage.clearDataForOrigin', { origin, storageTypes: 'local_storage,indexeddb' })
    await page.goto(address)
    phone = await phoneOn(page)
    await timeOf(phone)
  }
  const fresh = await timeOf(phone)

  await phone.app.getByTestId('scene').waitFor()
  await page.reload()
  const known = await timeOf(await phoneOn(page))
  await page.context().close()
  return { uncompiled, fresh, known }
}

/** Measures the time from navigation to the first picture, compared with an empty app in the same frame. */
export async function firstPicture(site: string): Promise<Row[]> {
  const stages = [await Stage.open({ folder: site }), await Stage.open({ folder: await withEmptyApp(site) })]
  const starts: Awaited<ReturnType<typeof startsOf>>[][] = stages.map(() => [])
  // Alternates between both, so that other load on the machine affects them equally. The first run, which includes the
  // browser's own start, isn't counted.
  for (let run = 0; run <= RUNS; run++)
    for (const [index, stage] of stages.entries()) {
      const found = await startsOf(stage)
      if (run) starts[index]!.push(found)
    }
  for (const stage of stages) await stage.close()
  const row = (what: string, name: keyof (typeof starts)[0][0], most?: number): Row => {
    const [app, empty] = starts.map(all => median(all.map(one => one[name]))) as [number, number]
    return {
      what,
      app: inMs(app),
      beside: `${inMs(empty)} with an empty app`,
      compared: `${(app / empty).toFixed(2)} times`,
      goal: most === undefined ? most : `at most ${most} times`,
      isReached: most === undefined ? most : app <= most * empty,
    }
  }
  return [
    row('first picture of a new phone', 'fresh', MOST),
    row('… of one that knows its role', 'known', MOST),
    row('… while the browser compiles the app', 'uncompiled'),
  ]
}

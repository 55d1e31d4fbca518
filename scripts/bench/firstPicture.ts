import fs from 'node:fs'
import path from 'node:path'
import { type Phone, Stage } from '../../e2e/browser'
import { embed } from '../bundle'
import { root } from '../tools'
import { inMs, median, type Row } from './Row'

const RUNS = 9

declare global {
  interface Window {
    /** Resolves to the milliseconds from the frame's navigation until the first screen was drawn. */
    firstPicture?: Promise<number>
  }
}

/**
 * Runs in the phone before the app. A letter is added to the very frame in which the first screen and its pictures
 * stand: the browser tells when a letter has reached the glass, which it tells of no other thing.
 */
function watchFirstPicture() {
  if (window === top) return
  window.firstPicture = new Promise(resolve => {
    new PerformanceObserver(list => {
      const { renderTime } = list.getEntries()[0] as PerformanceEntry & { renderTime: number }
      resolve(performance.timeOrigin + renderTime - top!.performance.timeOrigin)
    }).observe({ type: 'element', buffered: true })
  })
  const observer = new MutationObserver(() => {
    const screen = document.querySelector('[data-testid="ChatPage"]')
    if (!screen || [...screen.querySelectorAll('img')].some(picture => !picture.complete)) return
    observer.disconnect()
    const letter = document.createElement('i')
    letter.textContent = '.'
    letter.setAttribute('elementtiming', 'first picture')
    letter.style.cssText = 'position: fixed; left: 0; top: 0; z-index: 2000000'
    document.body.append(letter)
  })
  observer.observe(document, { childList: true, subtree: true })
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

async function timeOf(taken: Promise<Phone>): Promise<number> {
  const { page, app } = await taken
  const time = await app.evaluate(() => window.firstPicture)
  await page.context().close()
  return time!
}

/** From the frame's navigation to the first picture of a new phone, against an empty app in the same frame. */
export async function firstPicture(site: string): Promise<Row[]> {
  const stages = [await Stage.open({ folder: site }), await Stage.open({ folder: await withEmptyApp(site) })]
  const times: number[][] = [[], []]
  // In turn, so that a busy machine is as unfair to the one as to the other. The browser's own start doesn't count.
  for (let run = 0; run <= RUNS; run++)
    for (const [index, stage] of stages.entries()) {
      const time = await timeOf(stage.phone({}, watchFirstPicture))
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

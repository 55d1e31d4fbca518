import path from 'node:path'
import { type Browser, chromium, type Frame, type Locator, type Page } from 'playwright-core'
import { afterAll, afterEach, type TestContext } from 'vitest'
import type { Person } from '../sandbox/Records'
import { type Sandbox, type SandboxOptions, start } from '../sandbox/Sandbox'
import { world } from '../sandbox/world/world'
import { CHROMIUM_FLAGS, chromium as program } from '../scripts/chromium'
import { MINUTE } from '../src/core/time'
import { openingByLink, type ScreenName } from '../src/navigation/Screens'
import { signedIn } from './signedIn'
import { slowTime } from './slowTime'

/** Parameters of the frame's address. */
export interface PhoneOptions {
  os?: 'ios' | 'android'
  market?: 'global' | 'china'
  lang?: string
  /** Navigation keys instead of gestures on Android. */
  keys?: 'three'
  /** Screen size in portrait, in points: `360x640`. */
  size?: string
  /** Factor for all times of the simulated badges; 1 is realistic. */
  badges?: string
  /** Frames per second that are drawn of a clip; 'all' for no limit. */
  frames?: string
  [parameter: string]: string | undefined
}

/** The least space of all layouts: a small Android phone with navigation keys. */
export const SMALL_WITH_KEYS = { keys: 'three', size: '360x640' } as const

/** One in ten seconds, and the first of each clip: it shows which one plays. Without a GPU each takes a core 100 ms. */
const FEW_FRAMES = '0.1'

/** Without a GPU, compositing pages in software takes a third of the time that emulated WebGL does. */
const PAGES_BY_PROCESSOR = '--disable-gpu-compositing'

/** Chromium's fake microphone, which records a beep every second. */
const MICROPHONE = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream']

/** A simulated phone: the page with the frame, and the app's own iframe in it. */
export interface Phone {
  page: Page
  app: Frame
}

/** Holds the mouse button down for 450 ms: the app ignores a press within 400 ms of the last one. */
export const pressSlowly = (button: Locator) => button.click({ delay: 450 })

const PICTURES = path.join(import.meta.dirname, '../build/stories')

/** Saves a screenshot of the phone for people to look at; it isn't compared. */
export const picture = async ({ page }: Phone, name: string) => {
  await page.locator('#body').screenshot({ path: path.join(PICTURES, `${name}.png`) })
}

/** Returns the phone on a page. Call it again after a reload, which creates a new iframe. */
export async function phoneOn(page: Page): Promise<Phone> {
  const element = await page.waitForSelector('iframe')
  const app = await element.contentFrame()
  if (!app) throw new Error('The frame holds no phone')
  return { page, app }
}

/** Android ends the app while the user is elsewhere, and starts it anew at their return. */
export async function endAndReturn({ page, app }: Phone) {
  await page.getByRole('button', { name: 'Home screen' }).click()
  await page.getByRole('button', { name: 'Little memory' }).click()
  const restarted = page.waitForEvent('framenavigated')
  // The page may reload before it has answered.
  await app.evaluate(() => window.phone?.leave(false)).catch(() => {})
  await restarted
}

/** Resolves when the view's CSS animations have ended. */
export const atRest = (view: Locator) =>
  view.evaluate(async node => {
    await Promise.all(node.getAnimations().map(({ finished }) => finished))
  })

/** A browser and a sandbox for the tests of one file. */
export class Stage {
  sandbox: Sandbox
  readonly #options: SandboxOptions
  readonly #browser: Browser

  private constructor(sandbox: Sandbox, options: SandboxOptions, browser: Browser) {
    this.sandbox = sandbox
    this.#options = options
    this.#browser = browser
  }

  static async open(options: Partial<SandboxOptions> = {}): Promise<Stage> {
    const folder = options.folder ?? process.env.APP
    if (!folder) throw new Error('APP names no folder with the browser bundle; `npm test` sets it.')
    const all = { world, folder, ...options }
    const sandbox = await start({ ...all, port: 0 })
    const args = [...CHROMIUM_FLAGS, PAGES_BY_PROCESSOR, ...MICROPHONE]
    const browser = await chromium.launch({ executablePath: program(), args })
    return new Stage(sandbox, all, browser)
  }

  /** Opens another sandbox, for phones in the same browser. */
  beside = async () => new Stage(await start({ ...this.#options, port: 0 }), this.#options, this.#browser)

  /** Stops the servers, runs `meanwhile`, and starts them again. They keep their data only with the option `keep`. */
  async restart(meanwhile: () => Promise<void>) {
    const port = Number(new URL(this.sandbox.address).port)
    await this.sandbox.stop()
    await meanwhile()
    this.sandbox = await start({ ...this.#options, port })
  }

  /** Opens a page with storage of its own. `before` runs in it ahead of the page's scripts. */
  async page(...before: (() => void)[]): Promise<Page> {
    const context = await this.#browser.newContext({ viewport: { width: 1100, height: 940 } })
    // Generous, for machines under heavy load.
    context.setDefaultTimeout(MINUTE)
    context.setDefaultNavigationTimeout(2 * MINUTE)
    const page = await context.newPage()
    await slowTime(page)
    for (const script of before) await page.addInitScript(script)
    return page
  }

  /** Opens a new phone, on which nothing is stored. */
  async phone(options: PhoneOptions = {}, ...before: (() => void)[]): Promise<Phone> {
    return this.#turnOn(await this.page(...before), options)
  }

  async #turnOn(page: Page, options: PhoneOptions): Promise<Phone> {
    const words = new URLSearchParams(
      Object.entries({ frames: FEW_FRAMES, ...options }).filter(([, value]) => value),
    )
    await page.goto(`${this.sandbox.address}/?${words}`)
    return phoneOn(page)
  }

  /** Opens the phone of a signed-in user who has already dismissed everything that the app shows only once. */
  async phoneOf(
    details: Partial<Person> = {},
    options: PhoneOptions = {},
  ): Promise<Phone & { person: Person }> {
    const { market = 'global' } = options
    const { person, stored } = signedIn(this.sandbox, details)
    const page = await this.page()
    await page.addInitScript(
      ([prefix, entries]) => {
        // Only before the first load, so that entries which the app deletes stay deleted. Web pages in sandboxed frames
        // have no storage.
        if (window.origin === 'null' || localStorage.getItem('known')) return
        localStorage.setItem('known', '1')
        for (const [key, value] of entries) localStorage.setItem(prefix + key, value)
      },
      [`phone:${market}:`, Object.entries(stored)] as const,
    )
    return { ...(await this.#turnOn(page, options)), person }
  }

  /** Saves what the phones show after a failed test; its error then names the files. */
  showFailure = async ({ task }: TestContext) => {
    const error = task.result?.errors?.at(-1)
    if (!error) return
    const name = task.name.replace(/[^\p{L}\d]+/gu, '-')
    const pages = this.#browser.contexts().flatMap(context => context.pages())
    for (const [at, page] of pages.entries()) {
      const file = path.join(PICTURES, `failed-${name}-${at + 1}.png`)
      // A page that has crashed shows nothing.
      const isSaved = await page.screenshot({ path: file }).then(Boolean, () => false)
      if (isSaved) error.message += `\n${file}`
    }
  }

  close = async () => {
    await this.#browser.close()
    await this.sandbox.stop()
  }
}

/** Opens the stage of a file's tests; it closes after the last one. */
export async function openStage(options?: Partial<SandboxOptions>) {
  const stage = await Stage.open(options)
  afterEach(stage.showFailure)
  afterAll(stage.close)
  return stage
}

const SCHEMES = { global: 'zivivevodezov', china: 'dadidedada' }

/** Returns a link of the app, with the scheme of the phone's market. */
export function linkTo({ page }: Phone, action: string) {
  const isChina = new URL(page.url()).searchParams.get('market') === 'china'
  return `${SCHEMES[isChina ? 'china' : 'global']}://${action}`
}

/** Opens a screen and waits for it: by a link if it has one, else directly. */
export async function openScreen(phone: Phone, pageName: string, props = {}) {
  await phone.app.waitForFunction(() => window.phone)
  if (openingByLink(pageName)) {
    const link = linkTo(phone, `pushMultiPage?${new URLSearchParams({ pageName, ...props })}`)
    await phone.app.evaluate(address => window.phone?.openLink(address), link)
  } else
    await phone.app.evaluate(([name, given]) => window.phone?.openScreen(name, given), [
      pageName as ScreenName,
      props,
    ] as const)
  await phone.app.getByTestId(pageName).last().waitFor()
}

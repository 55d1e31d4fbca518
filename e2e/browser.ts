import path from 'node:path'
import { type Browser, chromium, type Frame, type Locator, type Page } from 'playwright-core'
import { day } from '../sandbox/api/days'
import type { Person } from '../sandbox/Records'
import { type Sandbox, type SandboxOptions, start } from '../sandbox/Sandbox'
import { world } from '../sandbox/world/world'
import { CHROMIUM_FLAGS, chromium as program } from '../scripts/chromium'
import { MINUTE } from '../src/core/time'
import { openingByLink, type ScreenName } from '../src/navigation/Screens'

/** What the frame is asked for in its address. */
export interface PhoneOptions {
  os?: 'ios' | 'android'
  market?: 'global' | 'china'
  lang?: string
  /** An Android's navigation keys in place of gestures. */
  keys?: 'three'
  /** Of its screen, upright and in points: `360x640`. */
  size?: string
  /** How long badges take for everything; 1 as for people. */
  badges?: string
  /** How many frames of a clip are drawn in a second; 'all' as for people. */
  frames?: string
  [parameter: string]: string | undefined
}

/** Where the least room is left: three navigation keys on a low Android. */
export const SMALL_WITH_KEYS = { keys: 'three', size: '360x640' } as const

/** Enough to see which clip plays: without a graphics card each drawn frame is dear. */
const FEW_FRAMES = '3'

/** Without a graphics card the processor composes pages at a third of what drawing them as WebGL costs. */
const PAGES_BY_PROCESSOR = '--disable-gpu-compositing'

/** It hears a beep every second. */
const MICROPHONE = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream']

/** A phone in somebody's hand: the app inside the frame, and the page around it. */
export interface Phone {
  page: Page
  app: Frame
}

/** A slow press: a button drops one that comes within 400 ms of another, which people's fingers don't. */
export const pressSlowly = (button: Locator) => button.click({ delay: 450 })

const PICTURES = path.join(import.meta.dirname, '../build/stories')

/** Keeps what the phone shows at this moment of a story, for people to look at. */
export const picture = async ({ page }: Phone, name: string) => {
  await page.locator('#body').screenshot({ path: path.join(PICTURES, `${name}.png`) })
}

/** The phone on a page; it is another one after the page was loaded again. */
export async function phoneOn(page: Page): Promise<Phone> {
  const element = await page.waitForSelector('iframe')
  const app = await element.contentFrame()
  if (!app) throw new Error('The frame holds no phone')
  return { page, app }
}

/** Resolves once what moves by styles has arrived. */
export const atRest = (view: Locator) =>
  view.evaluate(async node => {
    await Promise.all(node.getAnimations().map(({ finished }) => finished))
  })

/** A browser and a sandbox of a story's own. */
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

  /** The servers go down and come back. With the option `keep` they still know everybody. */
  async restart(meanwhile: () => Promise<void>) {
    const port = Number(new URL(this.sandbox.address).port)
    await this.sandbox.stop()
    await meanwhile()
    this.sandbox = await start({ ...this.#options, port })
  }

  /** A page of the browser's own, with no memory of others. `before` runs in it ahead of its own code. */
  async page(...before: (() => void)[]): Promise<Page> {
    const context = await this.#browser.newContext({ viewport: { width: 1100, height: 940 } })
    // Only a machine that is busy with other things needs so long.
    context.setDefaultTimeout(MINUTE)
    context.setDefaultNavigationTimeout(2 * MINUTE)
    const page = await context.newPage()
    for (const script of before) await page.addInitScript(script)
    return page
  }

  /** A new phone: nothing is stored on it. */
  async phone(options: PhoneOptions = {}, ...before: (() => void)[]): Promise<Phone> {
    return this.#turnOn(await this.page(...before), options)
  }

  async #turnOn(page: Page, options: PhoneOptions): Promise<Phone> {
    const words = new URLSearchParams(
      Object.entries({ frames: FEW_FRAMES, ...options }).filter(([, value]) => value) as [string, string][],
    )
    await page.goto(`${this.sandbox.address}/?${words}`)
    return phoneOn(page)
  }

  /** The phone of somebody who knows the app: they are signed in, and were asked all that is asked once. */
  async phoneOf(
    details: Partial<Person> = {},
    options: PhoneOptions = {},
  ): Promise<Phone & { person: Person }> {
    const { market = 'global' } = options
    const person = this.sandbox.welcome({ isGuest: false, gender: 'female', ...details })
    const user = { token: this.sandbox.records.startSession(person), user: { userId: person.id } }
    const known = {
      user_info_cache_key3: JSON.stringify(user),
      chat_first_home_guide_completed: '1',
      'permission:notifications': 'granted',
      [`checkin_auto_popup_${person.id}_${day()}`]: '1',
    }
    const page = await this.page()
    await page.addInitScript(
      ([prefix, entries]) => {
        // Once: what the app forgets stays forgotten. Some pages may keep nothing.
        if (window.origin === 'null' || localStorage.getItem('known')) return
        localStorage.setItem('known', '1')
        for (const [key, value] of entries) localStorage.setItem(prefix + key, value)
      },
      [`phone:${market}:`, Object.entries(known)] as const,
    )
    return { ...(await this.#turnOn(page, options)), person }
  }

  close = async () => {
    await this.#browser.close()
    await this.sandbox.stop()
  }
}

const SCHEMES = { global: 'zivivevodezov', china: 'dadidedada' }

/** One of the app's own links, as this phone's market writes it. */
export function linkTo({ page }: Phone, action: string) {
  const isChina = new URL(page.url()).searchParams.get('market') === 'china'
  return `${SCHEMES[isChina ? 'china' : 'global']}://${action}`
}

/** Opens a screen as a link of another app does, if one may, and waits until it is there. */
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

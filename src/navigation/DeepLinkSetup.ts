import { EventTracker } from '../analytics/EventTracker'
import { settings } from '../config/settings'
import { appEvents } from '../core/AppEvents'
import { background } from '../core/background'
import { createLog } from '../core/log'
import { Scope } from '../core/Scope'
import { SECOND } from '../core/time'
import { storage } from '../native/files/storage'
import type { Host } from '../native/host/host'
import { isAndroid } from '../native/platform'
import type { AppRestart } from '../services/AppRestart'

const log = createLog('DeepLinkSetup')

/** A payment that returns, and pages that belong into a browser. */
const FOREIGN = ['://safepay', ...['/invite', '/share', '/download'].map(path => settings.webOrigin + path)]
/** The home screen deals with a login first. */
const AFTER_LOGIN = 500
/** Under which the phone keeps the link that opened the app last. */
const LAST_OPENING = 'last_opening_link'
/** The report of the start must not slow it down. */
const REPORT_AFTER = 2 * SECOND

interface LinkWorld {
  linking: {
    getInitialURL(): Promise<string | null | undefined>
    addEventListener(type: 'url', listener: (event: { url: string }) => void): { remove(): void }
  }
  host: Pick<Host, 'takeLaunchTime'>
  restart: Pick<typeof AppRestart, 'takeLink' | 'waitingLink'>
  isLogin(): boolean
  run(link: string): void
}

/**
 * Takes in the link that opened the app and those that come while it runs. A link waits for the first screen, and a
 * guest's for the login; a newer one takes its place.
 */
export class DeepLinkSetup {
  readonly #world: LinkWorld
  readonly #scope = new Scope()
  /** The link that opened the app, until there is a screen to run it on. */
  #opening: Promise<string> | undefined
  #hasRoot = false

  constructor(world: LinkWorld) {
    this.#world = world
  }

  setupLinking() {
    const { linking, isLogin, restart } = this.#world
    this.#opening = this.#readOpening()
    linking.addEventListener('url', ({ url }) => {
      if (this.#hasRoot && isLogin()) this.#run(url)
      else if (url) restart.waitingLink = url
    })
    appEvents.on('login_success', () => {
      if (restart.waitingLink && isLogin()) this.#scope.after(AFTER_LOGIN, this.#runWaiting)
    })
  }

  /** The root stands; it may be set again later. */
  rootIsSet = async () => {
    this.#reportLaunch()
    const opening = this.#opening
    this.#opening = undefined
    const link = (await opening) ?? ''
    this.#hasRoot = true
    const { isLogin, restart, run } = this.#world
    if (!isLogin()) restart.waitingLink ||= link
    else if (restart.waitingLink) this.#runWaiting()
    else if (link) run(link)
  }

  async #readOpening() {
    const { linking, restart } = this.#world
    try {
      const handedOver = await restart.takeLink()
      const link = (await linking.getInitialURL()) ?? ''
      const last = await storage.getItem(LAST_OPENING)
      if (link !== last) background(storage.setItem(LAST_OPENING, link), 'remember the opening link')
      // Android brings an app that it had ended back with the link of old: the same one twice is no new tap.
      return handedOver ?? (isAndroid && link === last ? '' : link)
    } catch (error) {
      log.warn('the opening link could not be read', { error })
      return ''
    }
  }

  #runWaiting = () => {
    const { restart } = this.#world
    const link = restart.waitingLink
    restart.waitingLink = ''
    this.#run(link)
  }

  #run(link: string) {
    if (link && !FOREIGN.some(part => link.includes(part))) this.#world.run(link)
  }

  #reportLaunch() {
    const now = Date.now()
    this.#scope.after(REPORT_AFTER, async () => {
      const start = await this.#world.host.takeLaunchTime().catch(() => undefined)
      if (!start) return
      const duration = now - start
      EventTracker.customEvent({ node: 'performance', title: '启动时长', scene: 'appstart', duration })
    })
  }
}

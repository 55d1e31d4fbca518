import { EventTracker } from '../analytics/EventTracker'
import { settings } from '../config/settings'
import { appEvents } from '../core/AppEvents'
import { createLog } from '../core/log'
import { Scope } from '../core/Scope'
import { SECOND } from '../core/time'
import type { Host } from '../native/host/host'
import type { AppRestart } from '../services/AppRestart'

const log = createLog('DeepLinkSetup')

/** A payment that returns, and pages that belong into a browser. */
const FOREIGN = ['://safepay', ...['/invite', '/share', '/download'].map(path => settings.webOrigin + path)]
/** The home screen deals with a login first. */
const AFTER_LOGIN = 500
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

/** Takes in the link that opened the app and those that come while it runs. A guest's link waits for the login. */
export class DeepLinkSetup {
  readonly #world: LinkWorld
  readonly #scope = new Scope()
  /** The link that opened the app, until there is a screen to run it on. */
  #opening: Promise<string> | undefined

  constructor(world: LinkWorld) {
    this.#world = world
  }

  setupLinking() {
    const { linking, isLogin, restart } = this.#world
    this.#opening = this.#readOpening()
    linking.addEventListener('url', ({ url }) => {
      if (isLogin()) this.#run(url)
      else if (url) restart.waitingLink = url
    })
    appEvents.on('login_success', () => {
      const link = restart.waitingLink
      if (!link || !isLogin()) return
      restart.waitingLink = ''
      this.#scope.after(AFTER_LOGIN, () => this.#run(link))
    })
  }

  /** The root stands; it may be set again later. */
  rootIsSet = async () => {
    this.#reportLaunch()
    const opening = this.#opening
    this.#opening = undefined
    const link = await opening
    if (!link) return
    if (this.#world.isLogin()) this.#world.run(link)
    else this.#world.restart.waitingLink ||= link
  }

  async #readOpening() {
    const { linking, restart } = this.#world
    try {
      return (await restart.takeLink()) ?? (await linking.getInitialURL()) ?? ''
    } catch (error) {
      log.warn('the opening link could not be read', { error })
      return ''
    }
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

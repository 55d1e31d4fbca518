import { when } from 'mobx'
import { EventTracker } from '../analytics/EventTracker'
import { settings } from '../config/settings'
import { appEvents } from '../core/AppEvents'
import { createLog } from '../core/log'
import { Scope } from '../core/Scope'
import { SECOND } from '../core/time'
import type { Host } from '../native/host/host'
import type { AppRestart } from '../services/AppRestart'

const log = createLog('DeepLinkSetup')

/** Links that are ignored: returning payments, and pages that belong in a browser. */
const FOREIGN = ['://safepay', ...['/invite', '/share', '/download'].map(path => settings.webOrigin + path)]
/** Milliseconds; the home screen handles a login first. */
const AFTER_LOGIN = 500
/** Milliseconds in which a page's first requests tell whether the session has expired, also on a slow network. */
const OPENS_WITHIN = 10 * SECOND
/** Delay of the launch report, which must not slow down the start. */
const REPORT_AFTER = 2 * SECOND

interface LinkDeps {
  linking: {
    getInitialURL(): Promise<string | null | undefined>
    addEventListener(type: 'url', listener: (event: { url: string }) => void): { remove(): void }
  }
  host: Pick<Host, 'takeLaunchTime' | 'isBroughtBack'>
  restart: Pick<typeof AppRestart, 'takeLink' | 'waitingLink'>
  isLogin(): boolean
  /** Whether a dialog lies over all screens, or something else has to be answered first. Observable. */
  isCovered(): boolean
  run(link: string, params?: Record<string, string>): void
}

interface Opening {
  link: string
  /** The system repeats a link from before, though the user hasn't tapped it again. */
  isOld?: boolean
}

/**
 * Handles the link that opened the app, and those that arrive while it runs. A link waits for the first screen, and for
 * the login if the user is a guest, or if its page finds the session expired. A newer link replaces it.
 */
export class DeepLinkSetup {
  readonly #deps: LinkDeps
  readonly #scope = new Scope()
  /** The link that opened the app, until there is a screen to run it on. */
  #opening: Promise<Opening> | undefined
  #hasRoot = false
  #latest = { link: '', at: 0 }
  #stopWaiting = () => {}

  constructor(deps: LinkDeps) {
    this.#deps = deps
  }

  setupLinking() {
    const { linking, isLogin, restart } = this.#deps
    this.#opening = this.#readOpening()
    linking.addEventListener('url', ({ url }) => {
      if (this.#hasRoot && isLogin()) this.#run(url)
      else if (url) restart.waitingLink = url
    })
    appEvents.on('session_expired', () => {
      const { link, at } = this.#latest
      if (Date.now() - at < OPENS_WITHIN) restart.waitingLink ||= link
    })
    // The link was meant for the person who has left.
    appEvents.on('clear_user_data', () => {
      this.#stopWaiting()
      if (restart.waitingLink === this.#latest.link) restart.waitingLink = ''
    })
    appEvents.on('login_success', () => {
      if (restart.waitingLink && isLogin()) this.#scope.after(AFTER_LOGIN, this.#runWaiting)
    })
  }

  /** Called whenever the root was set, which may happen repeatedly. */
  rootIsSet = async () => {
    this.#reportLaunch()
    const opening = this.#opening
    this.#opening = undefined
    const { link, isOld } = (await opening) ?? { link: '' }
    this.#hasRoot = true
    const { isLogin, restart } = this.#deps
    // A guest's link hasn't been opened yet, even if the system only repeats it.
    if (!isLogin()) restart.waitingLink ||= link
    else if (restart.waitingLink) this.#runWaiting()
    else if (link && !isOld) this.follow(link)
  }

  /** Runs a link, once no dialog covers the screens: its page would open beneath, unseen. */
  follow(link: string, params?: Record<string, string>) {
    this.#stopWaiting()
    this.#stopWaiting = when(
      () => !this.#deps.isCovered(),
      () => {
        this.#latest = { link, at: Date.now() }
        this.#deps.run(link, params)
      },
    )
  }

  async #readOpening(): Promise<Opening> {
    const { linking, host, restart } = this.#deps
    try {
      const handedOver = await restart.takeLink()
      if (handedOver !== null) return { link: handedOver }
      const link = (await linking.getInitialURL()) ?? ''
      // If the host can't tell, the link is opened: a repeated link is a nuisance, but one that does nothing looks
      // broken.
      return { link, isOld: await host.isBroughtBack().catch(() => false) }
    } catch (error) {
      log.warn('the opening link could not be read', { error })
      return { link: '' }
    }
  }

  #runWaiting = () => {
    const { restart } = this.#deps
    const link = restart.waitingLink
    restart.waitingLink = ''
    this.#run(link)
  }

  #run(link: string) {
    if (link && !FOREIGN.some(part => link.includes(part))) this.follow(link)
  }

  #reportLaunch() {
    const now = Date.now()
    this.#scope.after(REPORT_AFTER, async () => {
      const start = await this.#deps.host.takeLaunchTime().catch(() => undefined)
      if (!start) return
      const duration = now - start
      EventTracker.customEvent({ node: 'performance', title: '启动时长', scene: 'appstart', duration })
    })
  }
}

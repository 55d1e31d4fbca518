import { TraceEventBridge } from '../analytics/TraceEventBridge'
import { MarketConfig } from '../config/MarketConfig'
import { appEvents } from '../core/AppEvents'
import { background } from '../core/background'
import { isRecord } from '../core/isRecord'
import { Latest } from '../core/Latest'
import { createLog } from '../core/log'
import { Scope } from '../core/Scope'
import { SECOND } from '../core/time'
import { deviceIdentity } from '../native/deviceIdentity'
import { isAndroid, OS } from '../native/platform'
import { type PushAction, type PushHost, type PushPayload, type PushPermission, push } from '../native/push'
import { ApiClient, type RequestLayer } from './ApiClient'
import { UserCenter, type UserSession } from './UserCenter'

const log = createLog('PushService')

/** So often a token is sent, and so often a vendor without one is asked again; each time it waits a second longer. */
const ATTEMPTS = 3

export interface PushPermissionResult {
  granted: boolean
  /** The system doesn't ask any more: people allow notifications in its settings. */
  shouldPromptSettings: boolean
  /** Null when the phone couldn't say. */
  status: PushPermission | null
}

/** What notifications stand on; tests build their own. */
interface PushWorld {
  host: PushHost
  api: Pick<RequestLayer, 'doPostRequest'>
  session: Pick<UserSession, 'isLogin' | 'userId'>
  isGlobal: boolean
  isAndroid: boolean
  deviceId(): Promise<string>
}

/** Tells the server where the user's notifications go, and opens what a tapped one leads to. */
export class PushNotifications {
  readonly #world: PushWorld
  readonly #uploading = new Latest()
  #openLink: (url: string) => void = () => {}
  #isLoggedIn = false
  #isRegistered = false
  /** The token on its way to the server. */
  #token = ''
  /** Abroad the vendor may need a moment before it has a token. */
  #asking = new Scope()
  #isAsking = false
  #asked = 0

  constructor(world: PushWorld) {
    this.#world = world
  }

  /** `main.ts` calls it with the way to a notification's link, once the app can open one. */
  start(openLink: (url: string) => void): () => void {
    const life = new Scope()
    this.#openLink = openLink
    const tell = (isLoggedIn: boolean) => () =>
      background(this.notifyUserAccountToken(isLoggedIn), 'register for notifications')
    life.own(appEvents.on('login_success', tell(true)))
    life.own(appEvents.on('logout_success', tell(false)))
    tell(this.#world.session.isLogin())()
    return life.end
  }

  /** Abroad once is enough. */
  registerPush = () => {
    if (this.#isRegistered && this.#world.isGlobal) return
    this.#isRegistered = true
    this.#world.host.register(this.#heard)
  }

  /** Somebody has signed in or out. Abroad nothing is registered before notifications are allowed. */
  notifyUserAccountToken = async (isLoggedIn: boolean): Promise<void> => {
    const { host, session, isGlobal } = this.#world
    this.#isLoggedIn = isLoggedIn
    if (!isLoggedIn) return this.#stopAsking()
    if (!this.#isAsking) this.#asked = 0
    const userId = session.userId()
    try {
      if (isGlobal) {
        if (!userId || (await this.checkPermissionStatus()) !== 'granted' || !this.#isStill(userId)) return
        this.registerPush()
      }
      await host.onNotifyLoginChange()
    } catch (error) {
      log.warn('not registered', { error })
    }
  }

  /** Null when the phone can't say. */
  checkPermissionStatus = async (): Promise<PushPermission | null> => {
    try {
      return await this.#world.host.checkPermission()
    } catch (error) {
      log.warn('the permission is unknown', { error })
      return null
    }
  }

  requestPushPermissionDetailed = async (): Promise<PushPermissionResult> => {
    const { host, isAndroid } = this.#world
    const asked = await host.requestPermission().catch(error => {
      log.warn('the system did not ask', { error })
      return null
    })
    // Android's answer may lag behind its settings.
    const status = isAndroid && asked !== 'granted' ? ((await this.checkPermissionStatus()) ?? asked) : asked
    return {
      granted: status === 'granted',
      shouldPromptSettings:
        isAndroid && status !== 'granted' && (asked === null || asked === 'never_ask_again'),
      status,
    }
  }

  requestPushPermission = async () => (await this.requestPushPermissionDetailed()).status

  openSettings = () => this.#world.host.openSettings()

  #isStill = (userId: string) => this.#isLoggedIn && this.#world.session.userId() === userId

  #heard = (action: PushAction, payload: PushPayload = {}) => {
    log.info('heard', { action })
    if (action === 'ACTION_APP_REMOTE_PUSH') this.#tapped(payload)
    else if (this.#isLoggedIn) this.#tokenCame(payload.token)
  }

  #tokenCame(token = '') {
    const { isGlobal, session } = this.#world
    if (!token) return isGlobal && this.#askAgain(session.userId())
    this.#stopAsking()
    if (!this.#uploading.isRunning || token !== this.#token)
      background(this.#upload(token, session.userId()), 'send the token')
  }

  #askAgain(userId: string) {
    if (this.#isAsking || this.#asked === ATTEMPTS) return
    this.#asking = new Scope()
    this.#isAsking = true
    this.#asked++
    this.#asking.after(this.#asked * SECOND, async () => {
      this.#isAsking = false
      try {
        if (this.#isStill(userId)) await this.#world.host.onNotifyLoginChange()
      } catch (error) {
        log.warn('no token yet', { error })
      }
    })
  }

  #stopAsking() {
    this.#asking.end()
    this.#isAsking = false
    this.#asked = 0
  }

  /** A newer token takes the place of one that is still on its way. */
  async #upload(token: string, userId: string) {
    this.#token = token
    await this.#uploading.run(
      async (signal, wait) => {
        for (let attempt = 1; attempt <= ATTEMPTS; attempt++) {
          await wait(new Scope().pause((attempt - 1) * SECOND))
          if (await wait(this.#send(token, userId, signal))) return
          log.warn('the server has no token yet', { attempt })
        }
      },
      undefined,
      () => userId !== '' && this.#isStill(userId),
    )
  }

  async #send(token: string, user_id: string, signal: AbortSignal): Promise<boolean> {
    const { api, deviceId } = this.#world
    try {
      const device_token = await deviceId()
      if (!device_token) return false
      const body = { user_id, business: 'Badge', os_type: OS, source: 'JPush', device_token, token }
      await api.doPostRequest('/api/tool/proxy/v1/push/token', body, undefined, signal)
      return true
    } catch {
      return false
    }
  }

  #tapped(payload: PushPayload) {
    const url = this.#world.isAndroid ? linkInside(payload) : payload.jump_url
    if (payload.action === 'clicked' && url) this.#openLink(url)
  }
}

const parsed = (text: unknown): Record<string, unknown> => {
  const value = typeof text === 'string' && JSON.parse(text)
  return isRecord(value) ? value : {}
}

/** Android's vendor wraps the link once or twice. */
function linkInside({ extra }: PushPayload): string | undefined {
  try {
    const outer = parsed(extra)
    const inner = outer.JMessageExtra ? parsed(outer.JMessageExtra).n_extras : outer
    const url = isRecord(inner) && inner.jump_url
    return typeof url === 'string' ? url : undefined
  } catch {
    log.warn('a notification could not be read')
  }
}

/** What a vendor says that doesn't know a phone. */
const isKnown = (id: string) => !['', 'unknown', 'undefined', 'null'].includes(id)

async function deviceId(): Promise<string> {
  for (const ask of [TraceEventBridge.getBiDeviceId, deviceIdentity.getAndroidId]) {
    try {
      const id = String((await ask()) ?? '').trim()
      if (isKnown(id)) return id
    } catch (error) {
      log.warn('the phone keeps an id to itself', { error })
    }
  }
  return ''
}

export const PushService = new PushNotifications({
  host: push,
  api: ApiClient,
  session: UserCenter,
  isGlobal: MarketConfig.isGlobal,
  isAndroid,
  deviceId,
})

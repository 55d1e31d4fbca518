import { TraceEventBridge } from '../analytics/TraceEventBridge'
import { MarketConfig } from '../config/MarketConfig'
import { appEvents } from '../core/AppEvents'
import { background } from '../core/background'
import { isRecord } from '../core/isRecord'
import { LatestTask } from '../core/LatestTask'
import { createLog } from '../core/log'
import { parseJson } from '../core/parseJson'
import { Scope } from '../core/Scope'
import { SECOND } from '../core/time'
import { deviceIdentity } from '../native/host/deviceIdentity'
import { isAndroid, OS } from '../native/platform'
import { type PushAction, type PushHost, type PushPayload, type PushPermission, push } from '../native/push'
import { UserCenter } from './account/UserCenter'
import { onReconnect } from './onReconnect'
import { ApiClient } from './requests/ApiClient'

const log = createLog('PushService')

/**
 * Limit for sending a token, and for asking the vendor for a missing one. The delay grows by a second with each
 * attempt.
 */
const ATTEMPTS = 3

export interface PushPermissionResult {
  granted: boolean
  /** Always false: the settings must not open without asking the user. */
  shouldOpenSettings: false
  /** The system no longer shows its dialog; the user can allow notifications only in the system settings. */
  shouldPromptSettings: boolean
  /** Null if the system reported no status. */
  status: PushPermission | null
}

/** Opens the target of a tapped notification. */
interface PushWays {
  openLink(url: string): void
  openMessages(): void
}

interface PushDeps {
  host: PushHost
  api: Pick<typeof ApiClient, 'mutate'>
  session: Pick<typeof UserCenter, 'isLogin' | 'userId'>
  isGlobal: boolean
  isAndroid: boolean
  deviceId(): Promise<string>
}

/** Registers the phone for the user's push notifications, and opens the target of a tapped one. */
export class PushNotifications {
  readonly #deps: PushDeps
  readonly #uploading = new LatestTask()
  #ways?: PushWays
  #isLoggedIn = false
  #isRegistered = false
  /** User id and token that the server doesn't have yet. */
  #sending = ''
  /** Timer for the next request for a token: in the global market the vendor may not have one at first. */
  #retryTimer?: Scope
  #retries = 0

  constructor(deps: PushDeps) {
    this.#deps = deps
  }

  /** Called by `main.ts` once the app can open the targets of notifications. */
  start(ways: PushWays): () => void {
    const life = new Scope()
    this.#ways = ways
    const tell = (isLoggedIn: boolean) => () =>
      background(this.notifyUserAccountToken(isLoggedIn), 'register for notifications')
    life.own(appEvents.on('login_success', tell(true)))
    life.own(appEvents.on('logout_success', tell(false)))
    const tellAgain = () => tell(this.#deps.session.isLogin())()
    tellAgain()
    // Offline, the vendor may have no token, and none can be sent.
    life.own(onReconnect(() => (this.#sending || this.#retries) && tellAgain()))
    return life.end
  }

  /**
   * Call after each login and logout. In the global market the phone isn't registered before notifications are allowed.
   */
  notifyUserAccountToken = async (isLoggedIn: boolean): Promise<void> => {
    const { host, session, isGlobal } = this.#deps
    this.#isLoggedIn = isLoggedIn
    if (!isLoggedIn) return this.#stopRetrying()
    if (!this.#retryTimer) this.#retries = 0
    const userId = session.userId()
    try {
      const isAllowed = userId !== '' && (await this.checkPermissionStatus()) === 'granted'
      if (isAllowed && this.#isStill(userId)) this.#register()
      else if (isGlobal) return
      await host.onNotifyLoginChange()
    } catch (error) {
      log.warn('not registered', { error })
    }
  }

  /** Null if the system reports no status. */
  checkPermissionStatus = async (): Promise<PushPermission | null> => {
    try {
      return await this.#deps.host.checkPermission()
    } catch (error) {
      log.warn('the permission is unknown', { error })
      return null
    }
  }

  requestPushPermissionDetailed = async (): Promise<PushPermissionResult> => {
    const { host, isAndroid } = this.#deps
    const asked = await host.requestPermission().catch(error => {
      log.warn('the system did not ask', { error })
      return null
    })
    // Android's dialog may report an outdated status, so the settings are read again.
    const status =
      isAndroid && asked !== 'granted' ? ((await this.checkPermissionStatus()) ?? asked ?? 'denied') : asked
    return {
      granted: status === 'granted',
      shouldOpenSettings: false,
      shouldPromptSettings:
        isAndroid && status !== 'granted' && (asked === null || asked === 'never_ask_again'),
      status,
    }
  }

  requestPushPermission = async () => (await this.requestPushPermissionDetailed()).status

  openSettings = () => this.#deps.host.openSettings()

  /** False on hosts that can't read the permission; the user finds it in the system settings. */
  get tellsPermission() {
    return this.#deps.host.tellsPermission
  }

  /** In the global market the host needs to register only once. */
  #register() {
    if (this.#isRegistered && this.#deps.isGlobal) return
    this.#isRegistered = true
    this.#deps.host.register(this.#onEvent)
  }

  #isStill = (userId: string) => this.#isLoggedIn && this.#deps.session.userId() === userId

  #onEvent = (action: PushAction, payload: PushPayload = {}) => {
    log.info('heard', { action })
    if (action === 'ACTION_APP_REMOTE_PUSH') this.#onTap(payload)
    else if (this.#isLoggedIn) this.#onToken(payload.token)
  }

  #onToken(token = '') {
    const { isGlobal, session } = this.#deps
    if (!token) return isGlobal && this.#retryToken(session.userId())
    this.#stopRetrying()
    const userId = session.userId()
    // Includes the user: the next account on this phone gets the same token, which has to be sent again.
    const sending = `${userId} ${token}`
    if (this.#uploading.isRunning && sending === this.#sending) return
    this.#sending = sending
    background(this.#upload(token, userId), 'send the token')
  }

  #retryToken(userId: string) {
    if (this.#retryTimer || this.#retries === ATTEMPTS) return
    this.#retryTimer = new Scope()
    this.#retries++
    this.#retryTimer.after(this.#retries * SECOND, async () => {
      this.#retryTimer = undefined
      try {
        if (this.#isStill(userId)) await this.#deps.host.onNotifyLoginChange()
      } catch (error) {
        log.warn('no token yet', { error })
      }
    })
  }

  #stopRetrying() {
    this.#retryTimer?.end()
    this.#retryTimer = undefined
    this.#retries = 0
  }

  /** A newer token cancels the upload of an older one. */
  async #upload(token: string, userId: string) {
    await this.#uploading.run(
      async (signal, wait) => {
        for (let attempt = 1; attempt <= ATTEMPTS; attempt++) {
          await wait(new Scope().pause((attempt - 1) * SECOND))
          if (await wait(this.#send(token, userId, signal))) {
            this.#sending = ''
            return
          }
          log.warn('the server has no token yet', { attempt })
        }
      },
      undefined,
      () => userId !== '' && this.#isStill(userId),
    )
  }

  async #send(token: string, user_id: string, signal: AbortSignal): Promise<boolean> {
    const { api, deviceId } = this.#deps
    try {
      const device_token = await deviceId()
      if (!device_token) return false
      const body = { user_id, business: 'Badge', os_type: OS, source: 'JPush', device_token, token }
      await api.mutate('/api/tool/proxy/v1/push/token', body, { signal })
      return true
    } catch {
      return false
    }
  }

  #onTap({ action, jump_url, extra, nim }: PushPayload) {
    const isClicked = action === 'clicked'
    const isMessage = Number(nim) === 1
    if (this.#deps.isAndroid) {
      if (!isClicked) return
      const found = linkInside(extra)
      if (found?.url) this.#ways?.openLink(found.url)
      else if (found?.isOurs && isMessage) this.#ways?.openMessages()
    } else if (isMessage) this.#ways?.openMessages()
    else if (isClicked && jump_url) this.#ways?.openLink(jump_url)
  }
}

/** Returns the link in a notification on Android. Notifications sent from the vendor's console wrap it once more. */
function linkInside(extra: unknown): { url: string; isOurs: boolean } | undefined {
  const outer = parseJson(extra)
  if (!isRecord(outer)) return void log.warn('a notification could not be read')
  const isOurs = !outer.JMessageExtra
  const { jump_url: url } = Object(isOurs ? outer : Object(parseJson(outer.JMessageExtra)).n_extras)
  return { url: typeof url === 'string' ? url : '', isOurs }
}

/** Vendors report placeholders such as "unknown" when the phone has no id. */
const isKnown = (id: string) => !['', 'unknown', 'undefined', 'null'].includes(id)

async function deviceId(): Promise<string> {
  for (const ask of [TraceEventBridge.getBiDeviceId, deviceIdentity.getSystemId]) {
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

import { EventTracker } from '../../analytics/EventTracker'
import { settings } from '../../config/settings'
import { createLog } from '../../core/log'
import { SECOND } from '../../core/time'
import { withTimeout } from '../../core/withTimeout'
import { type KeyValueStorage, storage } from '../../native/files/storage'
import { hostBuild } from '../../native/host/hostBuild'
import {
  type ScriptPackage,
  type ScriptUpdates,
  scriptUpdates,
  type UpdateServer,
} from '../../native/host/scriptUpdates'
import { isIOS, OS } from '../../native/platform'
import { Base64Decode } from '../values/Base64'

const log = createLog('CodePush')

/** The Chinese edition's app name at the update service. */
const DOMESTIC_APP = 'Quendra'
/** Storage key for the hash of the package that failed to start. */
const ROLLED_BACK = 'rollbackinfo'

/** A wrong address may never answer. */
const ANSWER_TIMEOUT = 20 * SECOND

const SERVER_URL = /^https:\/\/[^/\s?#]+(\/\S*)?$/

interface Channel {
  market: string
  appName: string
  deploymentKey: string
  serverUrl: string
  enabled: boolean
}

const trimmed = (value: unknown) => (typeof value === 'string' ? value.trim() : '')

/**
 * Returns whether the key's payload names this app and system. The signature is checked by the update service, not
 * here.
 */
export function isKeyForChannel(key: string, appName: string): boolean {
  try {
    const payload = key.split('.')[1]!.replaceAll('-', '+').replaceAll('_', '/')
    const { app, platform, type } = JSON.parse(Base64Decode(payload))
    return app === appName && String(platform) === (isIOS ? '1' : '2') && Number(type) === 3
  } catch {
    return false
  }
}

const isServerFor = (appName: string, { deploymentKey, serverUrl }: Required<UpdateServer>) =>
  isKeyForChannel(deploymentKey, appName) && SERVER_URL.test(serverUrl)

/** Reads the update settings from the host app's build. */
export function channelOf(host: Record<string, unknown>): Channel {
  const market = trimmed(host.market) || 'china'
  const isChina = market === 'china'
  const deploymentKey = trimmed(host.codePushDeploymentKey)
  const domesticKey = trimmed(host.codePushDomesticDeploymentKey)
  const serverUrl = trimmed(host.codePushServerUrl)
  const appName = isChina ? DOMESTIC_APP : trimmed(host.codePushAppName)
  const isOwnChannel =
    host.codePushEnabled === true &&
    domesticKey !== '' &&
    deploymentKey !== domesticKey &&
    appName !== DOMESTIC_APP &&
    isKeyForChannel(deploymentKey, appName) &&
    SERVER_URL.test(serverUrl)
  const enabled = isChina ? host.codePushEnabled !== false : market === 'global' && isOwnChannel
  return { market, appName, deploymentKey, serverUrl, enabled }
}

export type SyncStatus =
  | 'checking'
  | 'upToDate'
  | 'downloading'
  | 'installing'
  /** Takes effect at the next start of the app. */
  | 'installed'
  | 'failed'
  /** The package doesn't match its signature. */
  | 'refused'

const isNotOurs = (error: unknown) => Object(error).code === 'NOT_OURS'

interface SyncListener {
  /** The user pressed "Update". */
  isAsked?: boolean
  onStatus?(status: SyncStatus): void
  /** @param part between 0 and 1 */
  onProgress?(part: number): void
}

/** Client of the update service: finds, downloads and installs newer scripts. Configures itself at first use. */
export class UpdateChannel {
  readonly #host: ScriptUpdates
  readonly #build: Record<string, unknown>
  readonly #storage: Pick<KeyValueStorage, 'getItem' | 'setItem'>
  #confirmed?: Promise<void>
  #configured?: Promise<UpdateServer | undefined>
  /** False while the host's own server stands in for the update service: the next sync asks the service again. */
  #isAnswered = false
  #userId = ''
  #syncing?: { ended: Promise<SyncStatus>; listeners: Set<SyncListener>; status: SyncStatus }
  /** Hash of the package installed since the app started. */
  #installed = ''
  /** Hash of the last package that didn't match its signature: only a user who asks for it loads it again. */
  #refused = ''

  constructor(
    host: ScriptUpdates,
    build: Record<string, unknown>,
    kept: Pick<KeyValueStorage, 'getItem' | 'setItem'>,
  ) {
    this.#host = host
    this.#build = build
    this.#storage = kept
  }

  get isEnabled(): boolean {
    return channelOf(this.#build).enabled
  }

  /**
   * Tells the host that the running script has started, or the host would roll it back. Needs no network. Also
   * remembers a package that was rolled back. After a failure, the next check for updates tries again.
   */
  confirm = (): Promise<void> => {
    this.#confirmed ??= this.#confirm().catch(error => {
      this.#confirmed = undefined
      throw error
    })
    return this.#confirmed
  }

  /** Resolves with whether the update service is available. After a failure, the next call tries again. */
  configure = async (userId = ''): Promise<boolean> => {
    this.#userId ||= userId
    return (await this.#server()) !== undefined
  }

  /** Null if there is no newer package or the service is unavailable. */
  async checkForUpdate(): Promise<ScriptPackage | null> {
    const server = await this.#server()
    if (!server) return null
    await this.confirm()
    const update = await this.#host.queryUpdate(server)
    // Skips the package that was rolled back: it would fail again at every start.
    if (update && update.packageHash === (await this.#storage.getItem(ROLLED_BACK))) return null
    const { deploymentKey: _secret, ...told } = { ...update } as Record<string, unknown>
    EventTracker.customEventWithNode('codepush', {
      when: 'updateCheckResult',
      state: update ? 'newer' : 'none',
      result: JSON.stringify(told),
    })
    return update && { ...update, downloadUrl: secure(update.downloadUrl) }
  }

  /** Downloads and installs the newest package. A call during a sync joins it. */
  async sync(listener: SyncListener = {}): Promise<SyncStatus> {
    this.#syncing ??= this.#beginSync()
    const { ended, listeners, status } = this.#syncing
    listeners.add(listener)
    listener.onStatus?.(status)
    return ended
  }

  async #confirm() {
    const report = await this.#host.notifyReady()
    if (report?.status === 'installed') this.#host.clearRetryCounter()
    if (report?.status !== 'failed' || !report.packageHash) return
    if ((await this.#storage.getItem(ROLLED_BACK)) === report.packageHash) return
    await this.#storage.setItem(ROLLED_BACK, report.packageHash)
    this.#host.clearUpdates()
  }

  async #server(): Promise<UpdateServer | undefined> {
    if (!this.isEnabled) return
    this.#configured ??= this.#configure().catch(error => {
      log.warn('Channel configuration failed', { error })
      return undefined
    })
    const server = await this.#configured
    if (!server) this.#configured = undefined
    return server
  }

  async #configure(): Promise<UpdateServer> {
    const { appName, ...build } = channelOf(this.#build)
    const native: UpdateServer = { ...(await this.#host.getNativeConfiguration()) }
    const own = {
      deploymentKey: build.deploymentKey || trimmed(native.deploymentKey),
      serverUrl: build.serverUrl || trimmed(native.serverUrl),
    }
    if (!own.deploymentKey) throw new Error('no deployment key')
    const answer = await this.#askOrigin(appName, own).catch(async error => {
      // A script whose `originUrl` is wrong could never be replaced without the host's own server.
      if (!isServerFor(appName, own)) throw error
      // Rejects while the phone is offline.
      await this.#host.queryUpdate(own)
      log.warn('the host’s own server is used', { error })
      return undefined
    })
    this.#isAnswered = answer !== undefined
    const server = {
      deploymentKey: trimmed(answer?.deploymentKey) || own.deploymentKey,
      serverUrl: trimmed(answer?.serverUrl) || own.serverUrl,
    }
    if (!isServerFor(appName, server)) throw new Error('CodePush channel mismatch')
    EventTracker.customEventWithNode('codepush', {
      when: 'originInfoResult',
      state: answer ? 'adopted' : 'unanswered',
      result: JSON.stringify({ serverUrl: server.serverUrl }),
    })
    return server
  }

  /** Asks the update service for this user's key and server. */
  #askOrigin(appName: string, { deploymentKey, serverUrl }: Required<UpdateServer>) {
    const asked = this.#host.askOrigin({
      originUrl: settings.updates.originUrl,
      appName: encodeURIComponent(appName),
      os: OS,
      deployment: 'production',
      userId: this.#userId,
      deploymentKey,
      ...(serverUrl && { serverUrl }),
    })
    return withTimeout(asked, ANSWER_TIMEOUT, () => new Error('The update service doesn’t answer'))
  }

  #beginSync() {
    const listeners = new Set<SyncListener>()
    const tell = (status: SyncStatus) => {
      if (this.#syncing) this.#syncing.status = status
      for (const listener of listeners) listener.onStatus?.(status)
      return status
    }
    const run = async (): Promise<SyncStatus> => {
      // Lets the caller add its listener before the first status.
      await null
      if (!(await this.configure())) throw new Error('the update service can’t be reached')
      const update = await this.checkForUpdate()
      const isWanted = [...listeners].some(({ isAsked }) => isAsked) || update?.packageHash !== this.#refused
      if (!update || update.packageHash === this.#installed || !isWanted)
        return tell(this.#installed ? 'installed' : 'upToDate')
      tell('downloading')
      const onProgress = (received: number, total: number) => {
        for (const listener of listeners) listener.onProgress?.(total ? received / total : 0)
      }
      await this.#host.install(update, onProgress).catch(error => {
        if (isNotOurs(error)) this.#refused = update.packageHash
        throw error
      })
      tell('installing')
      this.#installed = update.packageHash
      return tell('installed')
    }
    const ended = run()
      .catch(error => {
        log.warn('no update', { error })
        if (isNotOurs(error)) return tell('refused')
        return tell(this.#installed ? 'installed' : 'failed')
      })
      .finally(() => {
        this.#syncing = undefined
        if (!this.#isAnswered) this.#configured = undefined
      })
    return { ended, listeners, status: 'checking' as SyncStatus }
  }
}

/** Replaces the address of the old, public download server, which older packages still name. */
const secure = (url: string) => {
  const { legacyDownloads, downloads } = settings.updates
  return legacyDownloads && downloads && url.startsWith(legacyDownloads)
    ? downloads + url.slice(legacyDownloads.length)
    : url
}

export const updateChannel = new UpdateChannel(scriptUpdates, hostBuild.market, storage)

import { EventTracker } from '../../analytics/EventTracker'
import { settings } from '../../config/settings'
import { createLog } from '../../core/log'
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

/** The Chinese edition's name at the update service. */
const DOMESTIC_APP = 'Quendra'
/** Which package didn't start. */
const ROLLED_BACK = 'rollbackinfo'

const SERVER_URL = /^https:\/\/[^/\s?#]+(\/\S*)?$/

interface Channel {
  market: string
  appName: string
  deploymentKey: string
  serverUrl: string
  enabled: boolean
}

const trimmed = (value: unknown) => (typeof value === 'string' ? value.trim() : '')

/** Whether a key was made for scripts of this app on this system. The service checks its signature. */
export function isKeyForChannel(key: string, appName: string): boolean {
  try {
    const payload = key.split('.')[1]!.replaceAll('-', '+').replaceAll('_', '/')
    const { app, platform, type } = JSON.parse(Base64Decode(payload))
    return app === appName && String(platform) === (isIOS ? '1' : '2') && Number(type) === 3
  } catch {
    return false
  }
}

/** What the host app says of its updates. */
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

/** What is heard of an update on its way. */
export type SyncStatus =
  | 'checking'
  | 'upToDate'
  | 'downloading'
  | 'installing'
  /** Starts with the next start of the app. */
  | 'installed'
  | 'failed'
  /** The package was somebody else's. */
  | 'refused'

interface SyncListener {
  onStatus?(status: SyncStatus): void
  /** From 0 to 1. */
  onProgress?(part: number): void
}

/** The way to this app's script updates: settled once, and then the same for everybody who asks. */
export class UpdateChannel {
  readonly #host: ScriptUpdates
  readonly #build: Record<string, unknown>
  readonly #storage: Pick<KeyValueStorage, 'getItem' | 'setItem'>
  #confirmed?: Promise<void>
  #configured?: Promise<UpdateServer | undefined>
  #syncing?: { ended: Promise<SyncStatus>; listeners: Set<SyncListener>; status: SyncStatus }
  /** Installed by this run of the script. */
  #installed = ''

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
   * The running script has started well. The host takes back what isn't confirmed, so this waits for no network. What
   * failed before is cleaned up. After a failure the next look for updates tries again.
   */
  confirm = (): Promise<void> => {
    this.#confirmed ??= this.#confirm().catch(error => {
      this.#confirmed = undefined
      throw error
    })
    return this.#confirmed
  }

  /** Resolves with whether updates can be had; who asks after a failure tries again. */
  configure = async (userId = ''): Promise<boolean> => {
    if (!this.isEnabled) return false
    this.#configured ??= this.#configure(userId).catch(error => {
      log.warn('Channel configuration failed', { error })
      return undefined
    })
    const server = await this.#configured
    if (!server) this.#configured = undefined
    return server !== undefined
  }

  /** Null when nothing newer exists, or nothing can be had. */
  async checkForUpdate(): Promise<ScriptPackage | null> {
    if (!(await this.configure())) return null
    await this.confirm()
    const update = await this.#host.queryUpdate((await this.#configured)!)
    // Installed once more it would fail once more, at every start.
    if (update && update.packageHash === (await this.#storage.getItem(ROLLED_BACK))) return null
    const { deploymentKey: _secret, ...told } = { ...update } as Record<string, unknown>
    EventTracker.customEventWithNode('codepush', {
      when: 'updateCheckResult',
      state: update ? 'newer' : 'none',
      result: JSON.stringify(told),
    })
    return update && { ...update, downloadUrl: secure(update.downloadUrl) }
  }

  /** Loads and installs what is newer. One at a time: who comes later hears of the same one. */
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

  async #configure(userId: string): Promise<UpdateServer> {
    const channel = channelOf(this.#build)
    const native = await this.#host.getNativeConfiguration()
    const deploymentKey = channel.deploymentKey || trimmed(native.deploymentKey)
    if (!deploymentKey) throw new Error('no deployment key')
    const answer = await this.#host.askOrigin({
      originUrl: settings.updates.originUrl,
      appName: encodeURIComponent(channel.appName),
      os: OS,
      deployment: 'production',
      userId,
      deploymentKey,
      ...(channel.serverUrl && { serverUrl: channel.serverUrl }),
    })
    const server = {
      deploymentKey: trimmed(answer.deploymentKey),
      serverUrl: trimmed(answer.serverUrl),
    }
    if (!isKeyForChannel(server.deploymentKey, channel.appName) || !SERVER_URL.test(server.serverUrl))
      throw new Error('CodePush channel mismatch')
    EventTracker.customEventWithNode('codepush', {
      when: 'originInfoResult',
      state: 'adopted',
      result: JSON.stringify({ serverUrl: server.serverUrl }),
    })
    return server
  }

  #beginSync() {
    const listeners = new Set<SyncListener>()
    const tell = (status: SyncStatus) => {
      if (this.#syncing) this.#syncing.status = status
      for (const listener of listeners) listener.onStatus?.(status)
      return status
    }
    const run = async (): Promise<SyncStatus> => {
      // Whoever began it has to be heard of first.
      await null
      if (!(await this.configure())) throw new Error('the update service can’t be reached')
      const update = await this.checkForUpdate()
      if (!update || update.packageHash === this.#installed)
        return tell(this.#installed ? 'installed' : 'upToDate')
      tell('downloading')
      await this.#host.install(update, (received, total) => {
        for (const listener of listeners) listener.onProgress?.(total ? received / total : 0)
      })
      tell('installing')
      this.#installed = update.packageHash
      return tell('installed')
    }
    const ended = run()
      .catch(error => {
        log.warn('no update', { error })
        if (Object(error).code === 'NOT_OURS') return tell('refused')
        return tell(this.#installed ? 'installed' : 'failed')
      })
      .finally(() => {
        this.#syncing = undefined
      })
    return { ended, listeners, status: 'checking' as SyncStatus }
  }
}

/** Old packages still name the open way to their files. */
const secure = (url: string) => {
  const { legacyDownloads, downloads } = settings.updates
  return legacyDownloads && url.startsWith(legacyDownloads)
    ? downloads + url.slice(legacyDownloads.length)
    : url
}

export const updateChannel = new UpdateChannel(scriptUpdates, hostBuild.market, storage)

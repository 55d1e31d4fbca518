import { appEvents } from '../../core/AppEvents'
import { background } from '../../core/background'
import { createLog } from '../../core/log'
import { MINUTE } from '../../core/time'
import { AppRestart } from '../AppRestart'
import { type SyncStatus, updateChannel } from './UpdateChannel'
import { versionPolicy } from './VersionPolicy'

const log = createLog('UpdateSync')

/**
 * Longer than choosing a photo, answering a system dialog or paying takes. After such an absence a restart interrupts
 * nothing.
 */
const LONG_AWAY = 10 * MINUTE

interface UpdateDeps {
  channel: Pick<typeof updateChannel, 'configure' | 'sync'>
  policy: Pick<typeof versionPolicy, 'load' | 'mayUpdate' | 'isForced'>
  restart: Pick<typeof AppRestart, 'begin' | 'isHarmless'>
}

/** Updates the script in the background: at the start, and each time the app is left. */
export class ScriptSync {
  readonly #deps: UpdateDeps
  status?: SyncStatus
  /**
   * Time of leaving the app, 0 while it is active. A camera or payment sheet counts as leaving, because Android reports
   * the same state.
   */
  #leftAt = 0

  constructor(deps: UpdateDeps) {
    this.#deps = deps
  }

  /** Call once. Resolves with false if the update service is unavailable; the call can then be repeated. */
  async start(userId: string): Promise<boolean> {
    const { channel, policy, restart } = this.#deps
    await policy.load()
    if (!policy.mayUpdate) return true
    if (!(await channel.configure(userId))) return false
    const startNewer = async () => {
      const isWanted = this.status === 'installed' && policy.isForced
      if (isWanted && !this.#leftAt && restart.isHarmless) await restart.begin()
    }
    background(this.run().then(startNewer), 'update the script')
    appEvents.on('APP_STATE_CHANGE', state => {
      const leftAt = this.#leftAt
      if (state !== 'active') {
        this.#leftAt ||= Date.now()
        if (!leftAt) background(this.run(), 'update the script')
        return
      }
      this.#leftAt = 0
      if (leftAt && Date.now() - leftAt >= LONG_AWAY) background(startNewer(), 'start the newer script')
    })
    return true
  }

  /** Installs the newest package; it takes effect at the next start. */
  async run(): Promise<void> {
    await this.#deps.channel.sync({
      onStatus: status => {
        this.status = status
        log.info('script update', { status })
        appEvents.emit('OriginCodePushSyncStatusChanged', { status })
      },
    })
  }
}

export const updateSync = new ScriptSync({
  channel: updateChannel,
  policy: versionPolicy,
  restart: AppRestart,
})

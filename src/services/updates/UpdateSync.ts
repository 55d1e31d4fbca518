import { AppConfig } from '../../config/AppConfig'
import { appEvents } from '../../core/AppEvents'
import { background } from '../../core/background'
import { createLog } from '../../core/log'
import { storage } from '../../native/files/storage'
import { scriptUpdates } from '../../native/host/scriptUpdates'
import { AppRestart } from '../AppRestart'
import { type SyncStatus, updateChannel } from './UpdateChannel'
import { versionPolicy } from './VersionPolicy'

const log = createLog('CodePush')

/** Which failed package was cleaned up last. */
const ROLLED_BACK = 'rollbackinfo'

/** Keeps the script new without a word: at the start, and whenever the app is left. */
class UpdateSync {
  status?: SyncStatus

  /**
   * The running script has started well. The host takes back what isn't confirmed, so this waits for no network. What
   * failed before is cleaned up.
   */
  async confirm(): Promise<void> {
    const report = await scriptUpdates.notifyReady()
    if (report?.status === 'installed') scriptUpdates.clearRetryCounter()
    if (report?.status !== 'failed' || !report.packageHash) return
    if ((await storage.getItem(ROLLED_BACK)) === report.packageHash) return
    await storage.setItem(ROLLED_BACK, report.packageHash)
    scriptUpdates.clearUpdates()
  }

  /** Once a run of the script. */
  async start(userId: string): Promise<void> {
    if (AppConfig.IS_DEBUG) return
    await versionPolicy.load()
    if (!versionPolicy.mayUpdate || !(await updateChannel.configure(userId))) return
    background(this.run(), 'update the script')
    let before = 'active'
    appEvents.on('APP_STATE_CHANGE', state => {
      if (before === 'active' && state !== 'active') background(this.run(), 'update the script')
      before = state
    })
  }

  /** A waiting package starts with the next start of the app, unless the servers want it at once. */
  async run(): Promise<void> {
    if (!(await updateChannel.configure())) return
    const status = await updateChannel.sync({
      onStatus: status => {
        this.status = status
        log.info('script update', { status })
        appEvents.emit('OriginCodePushSyncStatusChanged', { status })
      },
    })
    if (status === 'installed' && versionPolicy.isForced) await AppRestart.begin()
  }
}

export const updateSync = new UpdateSync()

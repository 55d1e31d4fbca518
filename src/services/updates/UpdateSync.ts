import { AppConfig } from '../../config/AppConfig'
import { appEvents } from '../../core/AppEvents'
import { background } from '../../core/background'
import { createLog } from '../../core/log'
import { AppRestart } from '../AppRestart'
import { type SyncStatus, updateChannel } from './UpdateChannel'
import { versionPolicy } from './VersionPolicy'

const log = createLog('CodePush')

/** Keeps the script new without a word: at the start, and whenever the app is left. */
class UpdateSync {
  status?: SyncStatus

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

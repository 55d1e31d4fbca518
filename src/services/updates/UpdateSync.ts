import { appEvents } from '../../core/AppEvents'
import { background } from '../../core/background'
import { createLog } from '../../core/log'
import { MINUTE } from '../../core/time'
import { AppRestart } from '../AppRestart'
import { type SyncStatus, updateChannel } from './UpdateChannel'
import { versionPolicy } from './VersionPolicy'

const log = createLog('CodePush')

/** Nobody chooses a photo, answers the phone's question or pays for so long: who comes back later begins anew. */
const LONG_AWAY = 10 * MINUTE

/** What the updates stand on; tests build their own. */
interface UpdateWorld {
  channel: Pick<typeof updateChannel, 'configure' | 'sync'>
  policy: Pick<typeof versionPolicy, 'load' | 'mayUpdate' | 'isForced'>
  restart: Pick<typeof AppRestart, 'begin' | 'isHarmless'>
}

/** Updates the script over the air, without asking: at the start, and whenever the app is left. */
export class ScriptSync {
  readonly #world: UpdateWorld
  status?: SyncStatus
  /** Also under a camera or a payment sheet: Android doesn't tell one from the other. */
  #leftAt = 0

  constructor(world: UpdateWorld) {
    this.#world = world
  }

  /** Once a run of the script. Resolves with false when the update service can't be reached: then it may start later. */
  async start(userId: string): Promise<boolean> {
    const { channel, policy, restart } = this.#world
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

  /** What it finds starts with the next start of the app. */
  async run(): Promise<void> {
    await this.#world.channel.sync({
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

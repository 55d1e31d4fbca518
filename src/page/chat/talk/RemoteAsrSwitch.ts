import { makeAutoObservable, runInAction } from 'mobx'
import { createLog } from '../../../core/log'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'

const log = createLog('RemoteAsrSwitch')

/** The server's choice whether it recognises all speech itself, or leaves it to phones that can. */
class AsrSwitch {
  enableRemoteAsr = false

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get enableLocalAsr() {
    return !this.enableRemoteAsr
  }

  async refresh() {
    const { enableRemoteAsr } = await RemoteConfigCache.requestConfigs(['enableRemoteAsr']).catch(error => {
      log.info('no word of the server', { error })
      return { enableRemoteAsr: false }
    })
    runInAction(() => (this.enableRemoteAsr = enableRemoteAsr === true || enableRemoteAsr === 'true'))
  }
}

export const RemoteAsrSwitch = new AsrSwitch()

import { makeAutoObservable, runInAction } from 'mobx'
import { createLog } from '../core/log'
import { storage } from '../native/storage'
import { ApiClient, type RequestLayer } from './ApiClient'
import { HotWords } from './HotWords'

const log = createLog('HomeStyleStore')

const GYROSCOPE_KEY = 'tolvi_enable_gyroscope_'

/** How the home screen moves and listens. */
export class HomeStyle {
  /** The scene follows the phone's tilt; each account on the phone has its own choice. */
  enableGyroscope = true
  readonly hotWords: HotWords

  constructor(api: Pick<RequestLayer, 'doPostRequest'>) {
    this.hotWords = new HotWords(api)
    makeAutoObservable(this, { hotWords: false })
  }

  async loadForUser(userId: string) {
    if (!userId) return
    try {
      const stored = await storage.getItem(GYROSCOPE_KEY + userId)
      runInAction(() => {
        this.enableGyroscope = (stored ?? 'true') === 'true'
      })
    } catch (error) {
      log.warn('the choice could not be read', { error })
    }
  }

  async setEnableGyroscope(isEnabled: boolean, userId: string) {
    this.enableGyroscope = isEnabled
    if (!userId) return
    try {
      await storage.setItem(GYROSCOPE_KEY + userId, String(isEnabled))
    } catch (error) {
      log.warn('the choice could not be stored', { error })
    }
  }

  /** Somebody else may sign in; what is stored stays. */
  reset() {
    this.enableGyroscope = true
  }
}

export const HomeStyleStore = new HomeStyle(ApiClient)

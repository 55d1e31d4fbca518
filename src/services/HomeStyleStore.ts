import { makeAutoObservable } from 'mobx'
import { LatestTask } from '../core/LatestTask'
import { createLog } from '../core/log'
import { storage } from '../native/files/storage'
import { HotWords } from './chat/HotWords'
import { ApiClient } from './requests/ApiClient'

const log = createLog('HomeStyleStore')

const GYROSCOPE_KEY = 'tolvi_enable_gyroscope_'

/** Settings of the home screen: tilt effect and hot words for speech recognition. */
export class HomeStyle {
  /** The scene follows the phone's tilt. Stored per account on this phone. */
  enableGyroscope = true
  readonly hotWords: HotWords
  readonly #loading = new LatestTask()

  constructor(api: Pick<typeof ApiClient, 'query'>) {
    this.hotWords = new HotWords(api)
    makeAutoObservable(this)
  }

  async loadForUser(userId: string) {
    if (!userId) return
    try {
      await this.#loading.run(
        () => storage.getItem(`${GYROSCOPE_KEY}${userId}`),
        stored => {
          this.enableGyroscope = (stored ?? 'true') === 'true'
        },
      )
    } catch (error) {
      log.warn('the choice could not be read', { error })
    }
  }

  async setEnableGyroscope(isEnabled: boolean, userId: string) {
    this.#loading.cancel()
    this.enableGyroscope = isEnabled
    if (!userId) return
    try {
      await storage.setItem(`${GYROSCOPE_KEY}${userId}`, String(isEnabled))
    } catch (error) {
      log.warn('the choice could not be stored', { error })
    }
  }

  /** Called when the user signs out. */
  reset() {
    this.#loading.cancel()
    this.hotWords.forget()
    this.enableGyroscope = true
  }
}

export const HomeStyleStore = new HomeStyle(ApiClient)

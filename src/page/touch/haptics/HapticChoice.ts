import { makeAutoObservable } from 'mobx'
import { background } from '../../../core/background'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { storage } from '../../../native/files/storage'
import { type HapticMode, INTERACTION_HAPTIC_MODES, INTERACTION_HAPTIC_STORAGE_KEY } from './hapticsProfile'

const log = createLog('HapticChoice')

/** The user's setting for the strength of haptics, stored on this phone. */
export class HapticChoice {
  /** Null until loaded. */
  mode: HapticMode | null = null
  readonly #loading = new LatestTask()
  #saved = Promise.resolve()

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Loads the setting. Haptics stay off if it can't be read. */
  load() {
    const loaded = this.#loading.run(
      () => storage.getItem(INTERACTION_HAPTIC_STORAGE_KEY).catch(() => 'off'),
      stored => {
        this.mode = INTERACTION_HAPTIC_MODES.find(mode => mode === stored) ?? 'gentle'
      },
    )
    background(loaded, 'load how touches feel')
  }

  choose(mode: HapticMode) {
    this.#loading.cancel()
    this.mode = mode
    this.#saved = this.#saved
      .then(() => storage.setItem(INTERACTION_HAPTIC_STORAGE_KEY, mode))
      .catch(error => log.warn('the choice could not be stored', { error }))
  }

  /** Whether a pulse confirms that the phone is listening. */
  get confirmsPressTalk() {
    return this.mode === 'gentle' || this.mode === 'less'
  }
}

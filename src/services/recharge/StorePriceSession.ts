import { AppState } from 'react-native'
import { appEvents } from '../../core/AppEvents'
import { Emitter } from '../../core/Emitter'
import type { StorePrice } from '../../native/payments/appleIap'
import { isIOS } from '../../native/platform'
import { UserCenter } from '../account/UserCenter'
import { GooglePlayBilling } from './GooglePlayBilling'

type Source = 'apple_iap' | 'google_play'
/** Prices by product id, from each shop. */
type PriceSession = Map<Source, ReadonlyMap<string, StorePrice>>

/** What a session hangs on; tests build their own. */
interface SessionWorld {
  isIOS: boolean
  userId(): string
  appState(): string | null | undefined
  /** A purchase runs. */
  isPaying(): boolean
}

/**
 * How long a shop's prices may be shown again without asking: as long as one user stays in the app. Another country or
 * account may be set in the shop meanwhile.
 */
export class StorePrices {
  readonly #world: SessionWorld
  readonly #events = new Emitter<{ changed: [isActive: boolean] }>()
  #isStarted = false
  #isActive?: boolean
  #userId?: string
  #session?: PriceSession

  constructor(world: SessionWorld) {
    this.#world = world
  }

  /** None while the app is away or nobody is signed in. */
  currentPriceSession = (): PriceSession | undefined => {
    if (!this.#isStarted) {
      this.#isStarted = true
      appEvents.on('APP_STATE_CHANGE', this.#evaluate)
      appEvents.on('USER_INFO_UPDATED', () => this.#evaluate())
      appEvents.on('logout_success', () => this.#evaluate())
      this.#evaluate()
    } else if (this.#world.userId() !== this.#userId) this.#evaluate()
    return this.#session
  }

  /** Tells of every new session and of its end. Returns the function that stops listening. */
  observePriceSession = (listener: (isActive: boolean) => void): (() => void) => {
    this.currentPriceSession()
    return this.#events.on('changed', listener)
  }

  #evaluate = (state = this.#world.appState()) => {
    // The shop's own sheet makes an iPhone's app inactive and puts Android's into the background; it goes on afterwards.
    const isCovered = this.#world.isIOS ? state === 'inactive' : this.#world.isPaying()
    const isActive = state === 'active' || (isCovered && this.#isActive === true)
    const userId = this.#world.userId()
    if (isActive === this.#isActive && userId === this.#userId) return
    this.#isActive = isActive
    this.#userId = userId
    this.#session = isActive && userId ? new Map() : undefined
    this.#events.emit('changed', isActive)
  }
}

export const StorePriceSession = new StorePrices({
  isIOS,
  userId: UserCenter.userId,
  appState: () => AppState.currentState,
  isPaying: () => GooglePlayBilling.isPresenting,
})

import { AppState } from 'react-native'
import { appEvents } from '../../core/AppEvents'
import { Emitter } from '../../core/Emitter'
import type { StorePrice } from '../../native/payments/appleIap'
import { isIOS } from '../../native/platform'
import { UserCenter } from '../account/UserCenter'
import { GooglePlayBilling } from './GooglePlayBilling'

type Source = 'apple_iap' | 'google_play'
/** Prices by product id, for each store. */
type PriceSession = Map<Source, ReadonlyMap<string, StorePrice>>

interface SessionDeps {
  isIOS: boolean
  userId(): string
  appState(): string | null | undefined
  /** True during a Google Play purchase. */
  isPaying(): boolean
}

/**
 * Caches store prices while the same user stays in the app. Elsewhere the user could change the store's country or
 * account, and with it the prices.
 */
export class StorePrices {
  readonly #deps: SessionDeps
  readonly #events = new Emitter<{ changed: [isActive: boolean] }>()
  #isStarted = false
  #isActive?: boolean
  #userId?: string
  #session?: PriceSession

  constructor(deps: SessionDeps) {
    this.#deps = deps
  }

  /** Undefined in the background and while signed out. */
  currentPriceSession = (): PriceSession | undefined => {
    if (!this.#isStarted) {
      this.#isStarted = true
      appEvents.on('APP_STATE_CHANGE', this.#evaluate)
      appEvents.on('USER_INFO_UPDATED', () => this.#evaluate())
      appEvents.on('logout_success', () => this.#evaluate())
      this.#evaluate()
    } else if (this.#deps.userId() !== this.#userId) this.#evaluate()
    return this.#session
  }

  /** Calls `listener` when a session begins or ends. Returns the function that unsubscribes. */
  observePriceSession = (listener: (isActive: boolean) => void): (() => void) => {
    this.currentPriceSession()
    return this.#events.on('changed', listener)
  }

  #evaluate = (state = this.#deps.appState()) => {
    // The store's payment sheet makes the app inactive on iOS and moves it to the background on Android. The session
    // continues under it.
    const isCovered = this.#deps.isIOS ? state === 'inactive' : this.#deps.isPaying()
    const isActive = state === 'active' || (isCovered && this.#isActive === true)
    const userId = this.#deps.userId()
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

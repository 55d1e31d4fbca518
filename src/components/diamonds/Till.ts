import { makeAutoObservable, runInAction } from 'mobx'
import { t } from '../../i18n/KeyedI18n'
import { Wallet } from '../../services/diamonds/Wallet'
import { isRefusal, NoAnswer, Refusal } from '../../services/requests/ApiResponse'
import { ResponseCode } from '../../services/requests/ResponseCode'
import { toastError, toastLong } from '../../services/Toast'
import { LoadingManager } from '../LoadingManager'

/** Something that costs diamonds. */
export interface Order {
  /** What has to be done before: an upload. When it fails, nothing is paid. */
  prepare?(): Promise<unknown>
  send(): Promise<unknown>
  /** How much of it there is, or is being made: one order, one more. Where nobody counts it, the diamonds tell. */
  count?(): Promise<number>
  /** How much there was before, where the screen knows; else it is counted first. */
  had?: number
  /** Too few diamonds: leads to more. Without it people read what the server says. */
  poor?(): void
  /** Any other refusal that means more than its words. */
  refused?(refusal: unknown): void
}

/** Diamonds go down when something is paid. */
const paid = async () => -(await Wallet.count())

/** Tells later whether there is more than before. */
async function countsMore(count: () => Promise<number>, had?: number) {
  const before = had ?? (await count())
  return async () => (await count()) > before
}

/**
 * Where a screen pays with diamonds. One order at a time, nothing can be touched meanwhile, and nothing is paid twice:
 * after an order without an answer it looks whether the thing is there, at once and before it sends another one.
 */
export class Till {
  readonly #loading: LoadingManager
  /** Orders that nobody has answered, by what they are for: whether the thing is there by now. */
  readonly #unclear = new Map<string, () => Promise<boolean>>()
  #hasEnded = false
  isBusy = false

  constructor(loading = new LoadingManager()) {
    this.#loading = loading
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Resolves with true once the thing is there or on its way. Everything else has been told. */
  async spend(thing: string, order: Order): Promise<boolean> {
    if (this.isBusy || this.#hasEnded) return false
    this.isBusy = true
    try {
      return await this.#loading.covering(() => this.#order(thing, order))
    } catch (error) {
      if (!this.#hasEnded) runInAction(() => this.#tell(error, this.#unclear.has(thing), order))
      return false
    } finally {
      runInAction(() => {
        this.isBusy = false
      })
    }
  }

  /** False when the screen has gone meanwhile. */
  async #order(thing: string, { prepare, send, count = paid, had }: Order): Promise<boolean> {
    const wasUnclear = this.#unclear.get(thing)
    if (!(await wasUnclear?.())) {
      await prepare?.()
      const isThere = wasUnclear ?? (await countsMore(count, had))
      if (this.#hasEnded) return false
      try {
        await send()
      } catch (error) {
        this.#unclear.delete(thing)
        if (!(error instanceof NoAnswer)) throw error
        this.#unclear.set(thing, isThere)
        if (!(await isThere().catch(() => false))) throw error
      }
    }
    this.#unclear.delete(thing)
    Wallet.refresh()
    return !this.#hasEnded
  }

  #tell(error: unknown, isUnclear: boolean, { poor, refused = toastError }: Order) {
    if (isUnclear && !(error instanceof NoAnswer && error.hasWords))
      toastLong(t('common.text.order_unconfirmed'))
    else if (poor && isRefusal(error, ResponseCode.DIAMONDS_INSUFFICIENT)) poor()
    else if (error instanceof Refusal) refused(error)
    else toastError(error)
  }

  end() {
    this.#hasEnded = true
    this.isBusy = false
    this.#loading.hide()
  }
}

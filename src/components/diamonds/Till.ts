import { makeAutoObservable, runInAction } from 'mobx'
import { MINUTE } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import { UserCenter } from '../../services/account/UserCenter'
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
  /** Where not the diamonds alone tell that the order has come through: some things are free, or paid with a card. */
  isThere?(): Promise<boolean>
  /** Too few diamonds: leads to more. Without it people read what the server says. */
  poor?(): void
  /** Any other refusal that means more than its words. */
  refused?(refusal: unknown): void
}

/** An order that nobody has answered. */
interface Unclear {
  owner: string
  until: number
  isThere(): Promise<boolean>
}

/** Who presses again within this time means the same order (idempotence); later they want another one. */
const MEANS_THE_SAME = 10 * MINUTE

/** By what they are for. All tills share them: people leave a screen, and come back to press the button again. */
const unclear = new Map<string, Unclear>()

function forgetOld() {
  for (const [thing, { owner, until }] of unclear)
    if (owner !== UserCenter.userId() || until < Date.now()) unclear.delete(thing)
}

/** The next order changes the diamonds: what they tell of the others has to be known before. */
async function settleOthers() {
  for (const [thing, order] of unclear) {
    const isThere = await order.isThere().catch(() => undefined)
    if (isThere) order.isThere = async () => true
    else if (isThere === false) unclear.delete(thing)
  }
}

/**
 * Where a screen pays with diamonds. One order at a time, nothing can be touched meanwhile, and nothing is paid twice:
 * after an order without an answer it looks whether the thing is there, at once and before it sends another one.
 */
export class Till {
  readonly #loading: LoadingManager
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
      if (!this.#hasEnded) runInAction(() => this.#tell(error, unclear.has(thing), order))
      return false
    } finally {
      runInAction(() => {
        this.isBusy = false
      })
    }
  }

  /** False when the screen has gone meanwhile. */
  async #order(thing: string, { prepare, send, isThere }: Order): Promise<boolean> {
    forgetOld()
    if (!(await unclear.get(thing)?.isThere())) {
      unclear.delete(thing)
      await settleOthers()
      await prepare?.()
      await Wallet.count()
      if (this.#hasEnded) return false
      const { spent } = Wallet
      const look = async () => {
        if (await isThere?.()) return true
        await Wallet.count()
        return Wallet.spent > spent
      }
      try {
        await send()
      } catch (error) {
        if (!(error instanceof NoAnswer)) throw error
        const [owner, until] = [UserCenter.userId(), Date.now() + MEANS_THE_SAME]
        unclear.set(thing, { owner, until, isThere: look })
        if (!(await look().catch(() => false))) throw error
      }
    }
    unclear.delete(thing)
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

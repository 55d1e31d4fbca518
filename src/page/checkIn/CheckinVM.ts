import { makeAutoObservable, observableRef, runInAction, when } from 'mobx'
import { openAfter } from '../../components/openAfter'
import { MarketConfig } from '../../config/MarketConfig'
import { background } from '../../core/background'
import { LatestTask } from '../../core/LatestTask'
import { createLog } from '../../core/log'
import { Scope } from '../../core/Scope'
import { type TextKey, t } from '../../i18n/KeyedI18n'
import { UserCenter } from '../../services/account/UserCenter'
import { Wallet } from '../../services/diamonds/Wallet'
import { toast, toastError } from '../../services/Toast'
import type { ChatVM } from '../chat/ChatVM'
import {
  type CheckinStatus,
  claimCheckinReward,
  fetchCheckinStatus,
  hasShownAutoPopup,
  markAutoPopupShown,
} from './checkinService'

const log = createLog('CheckinVM')

const REFUSALS: Record<string, TextKey> = {
  ALREADY_CLAIMED: 'chat.text.today_s_reward_is_already',
  EXPIRED: 'chat.text.this_day_has_expired_and',
  ENDED: 'chat.text.the_event_has_ended_so',
  NOT_AVAILABLE: 'chat.text.check_in_isn_t_available',
}

/** The daily check-in of the global market: diamonds on seven days. The board opens by itself once a day. */
export class CheckinVM {
  readonly #asking = new LatestTask()
  readonly #claiming = new LatestTask()
  readonly #chat
  readonly #life = new Scope()
  /** The last known status. */
  status: CheckinStatus | null = null
  /** False if the status is missing, or may have changed while the app was away. */
  isFresh = false
  visible = false
  claiming = false

  constructor(chat: Pick<ChatVM, 'isSceneFree'>) {
    this.#chat = chat
    makeAutoObservable(this, { status: observableRef }, { autoBind: true })
  }

  /** The button for the check-in is shown on the home screen. */
  get showEntry() {
    return this.status?.available === true && !this.ended
  }

  get ended() {
    return this.status?.ended === true
  }

  get canClaimToday() {
    return this.status?.canClaimToday === true && !this.ended
  }

  get todayReward() {
    return this.status?.todayReward ?? 0
  }

  /** Called when the home screen appears or the app returns to the foreground. */
  async homeEntered(): Promise<void> {
    if (!isEligible()) return
    // A status from before the claim would offer the reward again.
    if (this.claiming) return
    await this.#refresh().catch(error => log.warn('no word of the check-in', { error }))
    // A board that was left open over midnight now shows the new day, and counts as shown on it.
    if (this.visible) return this.#open()
    const today = this.status?.today
    if (!this.showEntry || !today || (await hasShownAutoPopup(UserCenter.userId(), today))) return
    this.#life.clear()
    this.#life.own(
      when(
        () => this.#chat.isSceneFree,
        () => background(this.#open(), 'open the check-in'),
      ),
    )
  }

  /** Opens the board after a refresh. If that fails, the last known status is shown. */
  async openFromEntry(): Promise<void> {
    if (!isEligible()) return
    const ask = async () => {
      await this.#refresh().catch(toastError)
      return this.showEntry || undefined
    }
    await openAfter(ask, this.#open)
  }

  #open = async () => {
    // A board that opens for nobody would count as today's.
    if (this.#life.isEnded) return
    this.#life.clear()
    runInAction(() => (this.visible = true))
    if (this.status?.today) await markAutoPopupShown(UserCenter.userId(), this.status.today)
  }

  #refresh() {
    return this.#asking.run(fetchCheckinStatus, status => {
      this.status = status
      this.isFresh = true
    })
  }

  async claimToday(): Promise<void> {
    if (this.claiming || !this.canClaimToday) return
    this.claiming = true
    // A status from before the claim would offer the reward again.
    this.#asking.cancel()
    const claimed = this.#claiming.run(
      claimCheckinReward,
      ({ success, status, diamondAmount, reason = '' }) => {
        this.claiming = false
        if (status) this.status = status
        else if (success) this.status = { ...this.status, canClaimToday: false }
        if (!success) return toast(t(REFUSALS[reason] ?? 'chat.text.couldn_t_claim_the_reward'))
        const amount = diamondAmount ?? this.todayReward
        toast(t('chat.toast.check_in_successful_you_got', { values: { amount } }))
      },
    )
    await claimed.catch(error => {
      runInAction(() => (this.claiming = false))
      toastError(error)
    })
    Wallet.changed()
  }

  close() {
    this.visible = false
  }

  end() {
    this.#life.end()
    this.#asking.cancel()
    this.#claiming.cancel()
  }
}

const isEligible = () => MarketConfig.isGlobal && UserCenter.isLogin()

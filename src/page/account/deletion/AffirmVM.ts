import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { ConfigKeys } from '../../../config/Constants'
import { MarketConfig } from '../../../config/MarketConfig'
import { LatestTask } from '../../../core/LatestTask'
import { endSession } from '../../../services/account/endSession'
import { LoginCoordinator } from '../../../services/account/LoginCoordinator'
import { UserCenter } from '../../../services/account/UserCenter'
import { keepLoaded } from '../../../services/keepLoaded'
import { ApiClient } from '../../../services/requests/ApiClient'
import { toastError } from '../../../services/Toast'
import { CommonUtil } from '../../../services/values/CommonUtil'
import { deletionProof } from './deletionProof'
import { prepareAppleAccountDeletion } from './prepareAppleAccountDeletion'

interface Reason {
  code: string | number
  desc?: string
}

/** In columns: a Chinese character takes two. */
const LONGEST_REASON = 200

/** Requests the deletion of the account. */
export class AffirmVM {
  readonly #requests = new LatestTask()
  /** Undefined if a link opened the page: no verification code was entered before. */
  readonly proof = deletionProof.take()
  step: 'notice' | 'reasons' = 'notice'
  isPrivacyAgree = false
  reasonList: readonly Reason[] = []
  current = -1
  other = ''

  constructor() {
    makeAutoObservable(this, { proof: false, reasonList: observableRef }, { autoBind: true })
  }

  start() {
    if (!this.proof) return this.#requests.cancel
    const stop = keepLoaded(this.#loadReasons)
    return () => {
      stop()
      this.#requests.cancel()
    }
  }

  #loadReasons = async () => {
    if (!this.reasonList.length) await this.fetchReasonList()
  }

  /** The last reason is "other"; it needs a text. */
  get isOther() {
    return this.current === this.reasonList.length - 1
  }

  get submitting() {
    return this.#requests.isRunning
  }

  get affirmDisable() {
    return this.submitting || this.current < 0 || (this.isOther && !this.other)
  }

  async fetchReasonList(): Promise<void> {
    const keyList = [ConfigKeys.delUserReason]
    const { data } = await ApiClient.query<Partial<Record<string, Reason[]>>>('/api/user/config/getList', {
      keyList,
    })
    runInAction(() => (this.reasonList = data?.[ConfigKeys.delUserReason] ?? this.reasonList))
  }

  agree(isAgreed: boolean) {
    this.isPrivacyAgree = isAgreed
  }

  goNext() {
    this.step = 'reasons'
    this.#loadReasons().catch(toastError)
  }

  /** Goes back one step. Returns true if the page itself should close. */
  back(): boolean {
    if (this.step === 'notice') return true
    this.step = 'notice'
    return false
  }

  choose(index: number) {
    this.current = this.current === index ? -1 : index
  }

  /**
   * Doesn't enforce the limit: cutting the text would disturb an input method that is still composing. `written` does.
   */
  write(text: string) {
    this.other = text
  }

  written() {
    this.other = CommonUtil.limitStr(this.other, LONGEST_REASON)
  }

  async affirm(): Promise<void> {
    const reason = this.reasonList[this.current]
    if (this.affirmDisable || !reason || !this.proof) return
    this.written()
    const { isGlobal } = MarketConfig
    try {
      await this.#requests.run(
        async (_signal, wait) => {
          if (isGlobal && !(await prepareAppleAccountDeletion(wait))) return false
          const params = {
            reasonOther: this.other,
            reason: reason.code,
            ...(isGlobal && { verificationToken: this.proof?.token || undefined }),
          }
          return wait(endSession('/api/user/delReq', { params }))
        },
        isAccepted => {
          if (!isAccepted) return
          UserCenter.logout()
          LoginCoordinator.popToChatPageAfterLogout()
        },
      )
    } catch (error) {
      toastError(error)
    }
  }
}

import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { LatestTask } from '../../core/LatestTask'
import { FitStr } from '../../i18n/SourceTextI18n'
import { announce } from '../../native/announce'
import {
  fetchInvitations,
  type InvitationCentre,
  type InvitedPerson,
  type Inviter,
} from '../../services/campaigns/InvitationCentre'
import { isInviteCode } from '../../services/campaigns/InviteCode'
import { keepLoaded } from '../../services/keepLoaded'
import { ApiClient } from '../../services/requests/ApiClient'
import { verifyOnFailure } from '../../services/requests/verifyOnFailure'
import { errorText } from '../../services/Toast'

export type Summary = InvitationCentre & { people: InvitedPerson[] }

/** Returns whether another invitation still earns a reward. */
export function isOpen({ progress = 0, campaign }: Pick<Summary, 'progress' | 'campaign'>, now: number) {
  if (!campaign) return false
  const { personalLimit = 0, totalLimit = 0, usedCount = 0, endsAt = 0 } = campaign
  return (
    (personalLimit <= 0 || progress < personalLimit) &&
    (totalLimit === 0 || usedCount < totalLimit) &&
    now < endsAt
  )
}

async function fetchSummary(beforeId?: Summary['nextCursor']): Promise<Summary> {
  const { data, message } = await fetchInvitations({ beforeId })
  const { people, ...summary } = data ?? {}
  if (!Array.isArray(people)) throw new Error(message)
  return { ...summary, people }
}

/** Loads the invitation centre and links the user to an inviter. */
export class InvitationVM {
  readonly #request = new LatestTask()
  /** The last request was for the next page. */
  #wasForMore = false
  summary?: Summary
  busy = false
  error = ''
  binding = false
  bindingError = ''
  isDialogOpen = false

  constructor() {
    makeAutoObservable(this, { summary: observableRef }, { autoBind: true })
  }

  start() {
    const isMissing = () => this.error !== ''
    const stop = keepLoaded(() => (this.summary && !isMissing() ? this.#renew() : this.retry()), {
      isMissing,
    })
    return () => {
      stop()
      this.#request.cancel()
    }
  }

  /** Loads the first page, or appends the next one. */
  async load(isMore = false): Promise<void> {
    const beforeId = isMore ? this.summary?.nextCursor : undefined
    if (this.busy || this.binding || (isMore && !beforeId)) return
    this.#wasForMore = isMore
    this.busy = true
    this.error = ''
    try {
      await this.#request.run(
        () => fetchSummary(beforeId),
        summary => {
          const before = (beforeId && this.summary?.people) || []
          this.summary = { ...summary, people: [...before, ...summary.people] }
          this.busy = false
        },
      )
    } catch (error) {
      runInAction(() => {
        this.busy = false
        this.error = errorText(error, '加载失败，请重试')
      })
    }
  }

  /** Friends join while the app is away. A list of several pages stays as it is. */
  async #renew() {
    if (this.busy || this.binding) return
    await this.#request.run(
      () => fetchSummary(),
      summary => {
        const { people, nextCursor } = this.#wasForMore ? this.summary! : summary
        this.summary = { ...summary, people, nextCursor }
      },
    )
  }

  /** Repeats the last request. */
  retry(): Promise<void> {
    return this.load(this.#wasForMore)
  }

  /** False once the user has an inviter: there can be only one. */
  get isInviterAsked() {
    return this.isDialogOpen && !this.summary?.inviter
  }

  showInviterDialog(isOpen: boolean) {
    this.isDialogOpen = isOpen
    this.clearBindingError()
  }

  clearBindingError() {
    this.bindingError = ''
  }

  /** Resolves with whether the inviter was linked. A failure is described in `bindingError`. */
  async bindInviter(text: string): Promise<boolean> {
    if (this.busy || this.binding || !this.summary || this.summary.inviter) return false
    const inviteCode = text.trim().toUpperCase()
    if (!isInviteCode(inviteCode)) {
      this.#refuse(FitStr('请输入8位邀请码'))
      return false
    }
    this.binding = true
    this.bindingError = ''
    try {
      return await this.#request.run(
        async () => {
          const params = { params_encrypt: true, inviteCode }
          const reply = await verifyOnFailure(
            ApiClient.mutate<Inviter>('/api/invitation/bindInviter', params),
            async () => (await fetchInvitations()).data?.inviter?.inviteCode === inviteCode,
          )
          const { data, message } = reply ?? {}
          if (reply && (data?.inviteCode !== inviteCode || !Number.isInteger(data.reward)))
            throw new Error(message)
          return data
        },
        inviter => {
          this.binding = false
          // Without the reply the reward is unknown.
          if (!inviter) return void this.load()
          const earned = (Number(this.summary?.earned) || 0) + inviter.reward!
          this.summary = { ...this.summary!, inviter, earned }
        },
      )
    } catch (error) {
      runInAction(() => {
        this.binding = false
        this.#refuse(errorText(error, '绑定失败，请重试'))
      })
      return false
    }
  }

  #refuse(text: string) {
    this.bindingError = text
    announce(text)
  }
}

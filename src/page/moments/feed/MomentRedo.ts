import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { changeDetector } from '../../../core/changeDetector'
import { sameId } from '../../../core/ids'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { MINUTE, SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { Checkout } from '../../../services/diamonds/Checkout'
import { PAID_ITEMS } from '../../../services/diamonds/paidItems'
import { noteChange } from '../../../services/RecentWrite'
import { ApiClient } from '../../../services/requests/ApiClient'
import { fetchTasksInProgress } from '../../../services/roles/fetchTasksInProgress'
import { toast, toastError, toastLong } from '../../../services/Toast'
import { utcInstant } from '../../../services/values/DateUtil'
import { VisibilityPoller } from '../VisibilityPoller'
import { canRedoMoment, isDrama, levelInProgress, type Moment } from './Moment'
import { isPriceOf, type RedoPrice } from './redoPrice'

const log = createLog('MomentRedo')

const POLL_INTERVAL = 10 * SECOND
/** Milliseconds in which an accepted redo may be missing from the server's list. */
const GRACE = MINUTE
/** Milliseconds after which a redo without a result is no longer followed. */
const FORGET_AFTER = 10 * MINUTE

interface MomentRedoHost {
  readonly roleId: string
  deviceSn(): Promise<string>
  /** Reloads these moments. */
  reread(libraryIds: readonly string[]): Promise<void>
  /** Returns the latest version of a moment. */
  latest(moment: Moment): Moment | undefined
}

interface RedoResult {
  libraryId?: string | number | null
  success?: boolean
  finishTime?: unknown
}

interface Job {
  /** Finish time of the redo before this one, as the server wrote it; undefined until it has answered. */
  before?: { finishTime: string }
  /** Until then the redo counts as running, even if the server doesn't list it. */
  graceUntil: number
  forgetAt: number
}

/** Regenerates a moment's pictures or film: price, order, polling and result. */
export class MomentRedo {
  readonly #host: MomentRedoHost
  readonly #checkout = new Checkout()
  readonly #pricing = new LatestTask()
  readonly #asking = new LatestTask()
  readonly #poll = new VisibilityPoller(POLL_INTERVAL, () => this.#askServer())
  readonly #jobs = new Map<string, Job>()
  /** Result of each moment's last redo, by library id; undefined until the server has answered. */
  results?: ReadonlyMap<string, { success: boolean; finishTime: string }>
  /** The moment whose price is shown for confirmation. */
  target?: Moment
  price?: RedoPrice
  /** Whether the target was made anew since its price was shown. */
  #isNew = () => false
  isPriceUnknown = false
  /** Library ids, as text. An id stays until the new pictures have loaded. */
  generatingIds: readonly string[] = []

  constructor(host: MomentRedoHost) {
    this.#host = host
    makeAutoObservable(
      this,
      { target: observableRef, price: observableRef, generatingIds: observableRef, results: observableRef },
      { autoBind: true },
    )
  }

  get isSubmitting() {
    return this.#checkout.isBusy
  }

  get isTargetInProgress() {
    const { target } = this
    return target !== undefined && (this.isGenerating(target) || levelInProgress(target) !== undefined)
  }

  /** Never true for dramas, which may share a library id with a moment. */
  isGenerating = (moment: Moment | undefined) =>
    moment !== undefined && !isDrama(moment) && this.generatingIds.includes(String(moment.libraryId))

  /** Returns when the last successful redo was finished, in the server's time; NaN without one. */
  madeAnewAt(moment: Moment): number {
    const last = isDrama(moment) ? undefined : this.results?.get(String(moment.libraryId))
    return last?.success ? Number(last.finishTime) || utcInstant(last.finishTime) : Number.NaN
  }

  start() {
    return () => {
      this.#poll.end()
      this.#pricing.cancel()
      this.#asking.cancel()
      this.#checkout.end()
    }
  }

  setVisible(isVisible: boolean) {
    this.#asking.cancel()
    this.#poll.setVisible(isVisible)
  }

  open(moment: Moment | undefined) {
    if (!moment || !canRedoMoment(moment) || this.isGenerating(moment) || this.isSubmitting) return
    this.target = moment
    void this.loadPrice()
  }

  close() {
    if (this.isSubmitting) return
    this.#pricing.cancel()
    this.target = undefined
  }

  async loadPrice(): Promise<void> {
    const { target } = this
    if (!target) return
    this.price = undefined
    this.isPriceUnknown = false
    try {
      await this.#askPrice(target)
    } catch (error) {
      runInAction(() => (this.isPriceUnknown = true))
      toastError(error)
    }
  }

  #askPrice = (target: Moment) =>
    this.#pricing.run(
      async (_signal, wait) => {
        // An upgrade may have finished meanwhile: a film has another price than pictures.
        if (levelInProgress(target)) await wait(this.#host.reread([String(target.libraryId)]).catch(() => {}))
        // `submit` needs the last finish time to identify the order.
        if (!this.results) {
          const { running = [], results } = await wait(this.#askWhatRuns())
          this.#applyAnswer(running, results)
        }
        const moment = this.#host.latest(target) ?? target
        const { data } = await ApiClient.query<RedoPrice>(
          '/api/userRoleSchedule/redoMomentPrice',
          await wait(this.#order(moment)),
        )
        if (!isPriceOf(moment, data)) throw new Error(t('roleMoment.redo.error.price_load_failed'))
        return { moment, price: data }
      },
      ({ moment, price }) => {
        this.target = moment
        this.price = price
        this.#isNew = changeDetector(() => this.#last(String(moment.libraryId))?.finishTime)
      },
    )

  /** The price in diamonds; 0 if a pack pays. */
  get #diamonds() {
    const { coveredByPack = false, diamondPrice } = this.price ?? {}
    return coveredByPack ? 0 : diamondPrice
  }

  /** Resolves with whether the redo is running, so that the dialog can close. */
  async submit(): Promise<boolean> {
    const { target, price } = this
    if (!target || !price || this.isSubmitting) return false
    if (this.isTargetInProgress) return true
    const id = String(target.libraryId)
    const before = this.#last(id)?.finishTime ?? ''
    const isOrdered = await this.#checkout.purchase(PAID_ITEMS.momentAnew(id, before), {
      price: () => this.#diamonds,
      confirmPrice: async () => {
        await this.#askPrice(target)
        // A pack's seconds are a price, too.
        const isSame = this.price?.videoSeconds === price.videoSeconds
        if (!isSame) toastLong(t('common.text.price_arrived'))
        return isSame
      },
      send: async () => {
        const { data } = await ApiClient.mutate('/api/userRoleSchedule/redoMoment', await this.#order(target))
        if (data !== true) throw new Error(t('roleMoment.redo.error.request_failed'))
      },
      wasBoughtMeanwhile: async () => {
        const { running, results } = await this.#askWhatRuns()
        if (running?.includes(id)) {
          this.#accepted(id)
          return true
        }
        // The next poll has to find the news of other moments by itself.
        this.#applyAnswer([], Array.isArray(results) && results.filter(made => sameId(made?.libraryId, id)))
        const isNew = this.#isNew()
        if (isNew) {
          // Polling loads the new pictures, and tries again until it has them.
          this.#setGenerating([...this.generatingIds, id])
          void this.#askServer()
        }
        return isNew
      },
      // An unconfirmed order from before the last redo is taken for that redo.
      wasDelivered: async isAsWished =>
        isAsWished
          ? (await this.#askWhatRuns()).running?.includes(id) || undefined
          : this.results?.get(id)?.success,
    })
    if (!isOrdered) return false
    this.#accepted(id)
    toast(t('roleMoment.redo.toast.submitted'))
    return true
  }

  async #order({ libraryId, currentLevel }: Moment) {
    return { roleId: this.#host.roleId, libraryId, currentLevel, deviceSn: await this.#host.deviceSn() }
  }

  #accepted(id: string) {
    // An answer in flight may predate the order.
    this.#asking.cancel()
    const now = Date.now()
    this.#jobs.set(id, { before: this.#last(id), graceUntil: now + GRACE, forgetAt: now + FORGET_AFTER })
    runInAction(() => (this.generatingIds = [...new Set([...this.generatingIds, id])]))
  }

  /** Returns the last finish time; undefined until the server has answered. */
  #last = (id: string): Job['before'] =>
    this.results && { finishTime: this.results.get(id)?.finishTime ?? '' }

  /** Whether a redo has finished since the job began. */
  #hasEnded = (id: string, { before }: Job) => {
    const last = this.#last(id)
    return (
      before !== undefined &&
      last !== undefined &&
      last.finishTime !== '' &&
      last.finishTime !== before.finishTime
    )
  }

  async #askWhatRuns(): Promise<{ running?: string[]; results?: unknown }> {
    const { redoGeneratingLibraryIds: ids, redoResults: results } = await fetchTasksInProgress(
      this.#host.roleId,
    )
    return { running: Array.isArray(ids) ? ids.map(String) : undefined, results }
  }

  async #askServer() {
    if (this.#asking.isRunning) return
    const asked = this.#asking.run(async (_signal, wait) => {
      const { running, results } = await wait(this.#askWhatRuns())
      if (!running) return
      const before = this.results
      this.#applyAnswer(running, results)
      const inProgress = new Set([...running, ...this.#inGrace()])
      // Another phone may have ordered a redo that began and ended between two polls.
      const isNew = (id: string) => this.results?.get(id)?.finishTime !== before?.get(id)?.finishTime
      const unseen = before ? [...(this.results?.keys() ?? [])].filter(isNew) : []
      const ended = [...new Set([...this.generatingIds, ...unseen])].filter(id => !inProgress.has(id))
      this.#setGenerating([...inProgress, ...ended])
      if (ended.length) {
        noteChange()
        await wait(this.#host.reread(ended))
      }
      this.#setGenerating([...inProgress])
      this.#tellEnds(inProgress)
    })
    await asked.catch(error => log.info('no word of redos', { error }))
  }

  #setGenerating(ids: string[]) {
    runInAction(() => (this.generatingIds = ids))
  }

  #applyAnswer(running: string[], results: unknown) {
    const told = new Map(
      (Array.isArray(results) ? (results as (RedoResult | null)[]) : []).flatMap(result => {
        const { libraryId, success, finishTime } = result ?? {}
        return libraryId != null && typeof success === 'boolean' && finishTime != null
          ? [[String(libraryId), { success, finishTime: String(finishTime) }] as const]
          : []
      }),
    )
    runInAction(() => (this.results = new Map([...(this.results ?? []), ...told])))
    for (const id of running) {
      const job = this.#jobs.get(id) ?? { graceUntil: 0, forgetAt: Date.now() + FORGET_AFTER }
      // A redo ordered elsewhere, or before the first answer, has no earlier finish time yet: the present one is taken.
      this.#jobs.set(id, { ...job, before: job.before ?? this.#last(id), graceUntil: 0 })
    }
  }

  #inGrace = () =>
    [...this.#jobs].flatMap(([id, job]) =>
      job.graceUntil > Date.now() && !this.#hasEnded(id, job) ? id : [],
    )

  /** One toast for all that have ended, since a second would cover the first. */
  #tellEnds(inProgress: ReadonlySet<string>) {
    const ended: string[] = []
    for (const [id, job] of this.#jobs) {
      if (inProgress.has(id)) continue
      const hasEnded = this.#hasEnded(id, job)
      if (!hasEnded && job.before && job.forgetAt > Date.now()) continue
      this.#jobs.delete(id)
      if (hasEnded) ended.push(id)
    }
    if (!ended.length) return
    const haveSucceeded = ended.every(id => this.results?.get(id)?.success)
    toast(t(`roleMoment.redo.toast.${haveSucceeded ? 'success' : 'failed'}`))
  }
}

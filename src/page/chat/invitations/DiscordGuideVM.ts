import { compareStructural, makeAutoObservable } from 'mobx'
import { background } from '../../../core/background'
import type { Id } from '../../../core/ids'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { storage } from '../../../native/files/storage'
import { fetchDiscordConfig, openDiscordInvite } from '../../../services/campaigns/discordCampaign'
import { keepLoaded } from '../../../services/keepLoaded'
import { serverNow } from '../../../services/requests/serverNow'
import { type Campaign, parseCampaign } from './campaign'

const log = createLog('DiscordGuideVM')

/** Longest delay of a timer, in milliseconds. */
const LONGEST_WAIT = 2_147_483_647

/** Whether the user is invited to the community: while a campaign runs, and until the user dismisses the invitation. */
export class DiscordGuideVM {
  readonly #userId: Id
  readonly #loading = new LatestTask()
  readonly #asking = new LatestTask()
  readonly #dismissed = new Set<string>()
  #clock = new Scope()
  campaign: Campaign | null = null
  isShown = false

  constructor(userId: Id) {
    this.#userId = userId
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    const life = new Scope()
    life.own(this.#loading.cancel)
    life.own(this.#rest)
    // Nobody misses a campaign that can't be loaded.
    const load = () => this.#load().catch(error => log.info('no campaign is known', { error }))
    life.own(keepLoaded(load))
    return life.end
  }

  #load = () =>
    this.#loading.run(fetchDiscordConfig, found => {
      const campaign = parseCampaign(found)
      // The campaign may have begun or ended while the phone slept: timers sleep, too.
      const now = serverNow()
      const isRunning = campaign !== null && campaign.start <= now && now < campaign.end
      if (isRunning === this.isShown && compareStructural(campaign, this.campaign)) return
      this.campaign = campaign
      this.judge()
    })

  #rest = () => {
    this.#clock.end()
    this.#asking.cancel()
  }

  #keyOf = ({ id }: Campaign) =>
    `sorvik.discord.${encodeURIComponent(String(this.#userId))}:${encodeURIComponent(id)}` as const

  /** Decides whether the invitation is shown. Runs again when the campaign begins, and when it ends. */
  judge() {
    this.#rest()
    this.isShown = false
    const { campaign } = this
    if (!campaign || !this.#userId) return
    const key = this.#keyOf(campaign)
    const now = serverNow()
    if (now >= campaign.end || this.#dismissed.has(key)) return
    const next = now < campaign.start ? campaign.start : campaign.end
    this.#clock = new Scope()
    this.#clock.after(Math.min(next - now, LONGEST_WAIT), this.judge)
    if (now < campaign.start) return
    // If the phone's storage fails the invitation stays hidden.
    const asked = this.#asking.run(
      () => storage.getItem(key).catch(() => '1'),
      answer => {
        this.isShown = !answer
      },
    )
    background(asked, 'ask whether the invitation was sent away')
  }

  async dismiss() {
    const { campaign } = this
    if (!campaign) return
    const key = this.#keyOf(campaign)
    this.#dismissed.add(key)
    this.judge()
    await storage.setItem(key, '1').catch(error => log.warn('the invitation will come again', { error }))
  }

  /** Opens the invitation, which then isn't shown again. */
  async accept() {
    const { campaign } = this
    if (campaign && (await openDiscordInvite(campaign.url))) await this.dismiss()
  }
}

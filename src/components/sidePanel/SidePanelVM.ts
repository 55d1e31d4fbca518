import { makeAutoObservable, observableStruct } from 'mobx'
import { MarketConfig } from '../../config/MarketConfig'
import { type Id, sameId } from '../../core/ids'
import { createLog } from '../../core/log'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { tryFetchUser } from '../../services/account/fetchUser'
import { UserCenter } from '../../services/account/UserCenter'
import { type CampaignCopy, fetchDiscordConfig } from '../../services/campaigns/discordCampaign'
import { DeviceListService } from '../../services/devices/DeviceListService'
import { Wallet } from '../../services/diamonds/Wallet'
import { ingotSummary } from '../../services/income/ingotSummary'
import { keepLoaded } from '../../services/keepLoaded'
import { listProps } from '../../services/props/propShop'
import type { PropItem } from '../../services/props/propUtil'
import { ApiClient } from '../../services/requests/ApiClient'
import type { UserInfo } from '../../services/saved/LocalCacheStore'
import { CommonUtil } from '../../services/values/CommonUtil'

const log = createLog('SidePanelVM')

const NEXT_TIPS_AFTER = 3 * SECOND

/** The server's data for the panel. */
interface PanelFacts {
  userInfo: UserInfo
  /** Undefined while loading. */
  yuanbaoCnt?: number
  /** How much free chatting with a role is left, as text. China only. */
  chatTips?: { roleId?: Id; text: string }
  /** The pass for unlimited chatting; null if none is sold, undefined while loading. */
  monthlyCard?: PropItem | null
  discordCopy?: CampaignCopy
}

/** The last known data, shown until the server responds. The key is made of everything on which the data depends. */
const cache = new Map<string, Partial<PanelFacts>>()

/** Returns an empty key for guests: their data isn't cached. */
function getCacheKey(): string {
  const userId = UserCenter.userId()
  if (UserCenter.isNotLogin() || !userId) return ''
  const toySn = DeviceListService.getVirtualToySn()
  return [userId, UserCenter.authToken(), toySn, UserCenter.getLanguageKey()].join('|')
}

/** State of the drawer: balances, offers and the user's name. Shows cached data first, then updates it. */
export class SidePanelVM implements PanelFacts {
  userInfo: UserInfo = UserCenter.userInfo()
  yuanbaoCnt?: number = undefined
  chatTips?: { roleId?: Id; text: string } = undefined
  monthlyCard?: PropItem | null = undefined
  discordCopy?: CampaignCopy = undefined
  showContactModal = false
  /** The role of `chatTips`; updated by the view. */
  roleId?: Id
  #life = new Scope()

  constructor() {
    Object.assign(this, cache.get(getCacheKey()))
    makeAutoObservable(
      this,
      {
        userInfo: observableStruct,
        monthlyCard: observableStruct,
        chatTips: observableStruct,
        discordCopy: observableStruct,
        roleId: false,
        start: false,
      },
      { autoBind: true },
    )
  }

  start() {
    this.#life = new Scope()
    this.#life.own(keepLoaded(this.#loadBalances))
    this.#life.own(keepLoaded(this.#loadFacts, { isOnce: true }))
    if (!MarketConfig.isGlobal) {
      void this.fetchChatTips()
      this.#life.every(NEXT_TIPS_AFTER, this.fetchChatTips)
    }
    return this.#life.end
  }

  #loadBalances = () => {
    Wallet.refresh()
    return this.fetchIngotBalance()
  }

  #loadFacts = () =>
    Promise.all([
      MarketConfig.isGlobal && this.fetchDiscordCopy(),
      this.fetchUserInfo(),
      this.fetchMonthlyCard(),
    ])

  openContact() {
    this.showContactModal = true
  }

  closeContact() {
    this.showContactModal = false
  }

  fetchDiscordCopy() {
    return this.#load('campaign', async () => {
      const copy = (await fetchDiscordConfig())?.copy
      return copy && { discordCopy: copy }
    })
  }

  fetchUserInfo() {
    return this.#load('user', async () => {
      const userInfo = await tryFetchUser()
      return CommonUtil.isObjectNotEmpty(userInfo) ? { userInfo } : undefined
    })
  }

  fetchIngotBalance() {
    return this.#load('ingots', async () => ({
      yuanbaoCnt: Number((await ingotSummary()).totalIngotCnt) || 0,
    }))
  }

  async fetchMonthlyCard() {
    await this.#load('pass', async () => {
      const sold = UserCenter.isLogin() ? await listProps() : undefined
      if (!sold) return
      return { monthlyCard: sold.commonProps.find(({ ifInfiniteCount }) => ifInfiniteCount === 1) ?? null }
    })
    // Removes the placeholder if the pass couldn't be loaded.
    if (this.monthlyCard === undefined) this.applyCachedPatch({ monthlyCard: null }, '')
  }

  fetchChatTips() {
    return this.#load('tips', async () => {
      const toySn = DeviceListService.getVirtualToySn()
      const { roleId } = this
      if (UserCenter.isNotLogin()) return
      if (!roleId || !toySn) return { chatTips: { roleId, text: '' } }
      const { data } = await ApiClient.query<{ tips?: string }>('/api/user/chatTips', { toySn, roleId })
      return { chatTips: { roleId, text: data?.tips ?? '' } }
    })
  }

  /** Returns undefined while the text for this role is loading. */
  tipsFor(roleId: Id | undefined): string | undefined {
    return this.chatTips && sameId(this.chatTips.roleId, roleId) ? this.chatTips.text : undefined
  }

  /** A failure is only logged: the drawer keeps showing the last data. */
  async #load(what: string, ask: () => Promise<Partial<PanelFacts> | undefined>) {
    const isSameUser = UserCenter.sameUserCheck()
    try {
      const facts = await ask()
      // The key may have changed meanwhile: right after a start the phone's device isn't known yet.
      if (facts && isSameUser()) this.applyCachedPatch(facts, getCacheKey())
    } catch (error) {
      log.warn('something is not up to date', { what, error })
    }
  }

  applyCachedPatch(facts: Partial<PanelFacts>, key: string) {
    if (this.#life.isEnded) return
    if (key) cache.set(key, { ...cache.get(key), ...facts })
    Object.assign(this, facts)
  }
}

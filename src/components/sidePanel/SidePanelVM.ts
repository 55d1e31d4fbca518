import { makeAutoObservable, observableStruct } from 'mobx'
import { MarketConfig } from '../../config/MarketConfig'
import { type Id, sameId } from '../../core/ids'
import { createLog } from '../../core/log'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { askForUser } from '../../services/account/askForUser'
import { UserCenter } from '../../services/account/UserCenter'
import { type CampaignCopy, fetchDiscordConfig } from '../../services/campaigns/discordCampaign'
import { DeviceListService } from '../../services/devices/DeviceListService'
import { Wallet } from '../../services/diamonds/Wallet'
import { ingotSummary } from '../../services/income/ingotSummary'
import { onceOnlineAgain } from '../../services/onceOnlineAgain'
import { listProps } from '../../services/props/propShop'
import type { PropItem } from '../../services/props/propUtil'
import { ApiClient } from '../../services/requests/ApiClient'
import type { UserInfo } from '../../services/saved/LocalCacheStore'
import { CommonUtil } from '../../services/values/CommonUtil'

const log = createLog('SidePanel')

const NEXT_TIPS_AFTER = 3 * SECOND

/** What the server tells the panel. */
interface PanelFacts {
  userInfo: UserInfo
  /** Nothing while it isn't known. */
  yuanbaoCnt?: number
  /** What is left of free chatting with a role, in words; China only. */
  chatTips?: { roleId?: Id; text: string }
  /** The pass that lets people chat without counting, if one is sold; nothing while it isn't known. */
  monthlyCard?: PropItem | null
  discordCopy?: CampaignCopy
}

/** The panel opens with what it showed last; kept apart by whom and what the facts are about. */
const cache = new Map<string, Partial<PanelFacts>>()

/** Empty for a guest: nothing of theirs is kept. */
function getCacheKey(): string {
  const userId = UserCenter.userId()
  if (UserCenter.isNotLogin() || !userId) return ''
  const toySn = DeviceListService.getVirtualToySn()
  return [userId, UserCenter.authToken(), toySn, UserCenter.getLanguageKey()].join('|')
}

/** Balances, offers and the user's name for the drawer: at once as they were, then as they are. */
export class SidePanelVM implements PanelFacts {
  userInfo: UserInfo = UserCenter.userInfo()
  yuanbaoCnt?: number = undefined
  chatTips?: { roleId?: Id; text: string } = undefined
  monthlyCard?: PropItem | null = undefined
  discordCopy?: CampaignCopy = undefined
  showContactModal = false
  /** Renewed by the view: the tips are about them. */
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
    Wallet.refresh()
    this.#loadFacts()
    this.#life.own(onceOnlineAgain(this.#loadFacts))
    if (!MarketConfig.isGlobal) {
      void this.fetchChatTips()
      this.#life.every(NEXT_TIPS_AFTER, this.fetchChatTips)
    }
    return this.#life.end
  }

  #loadFacts = () => {
    if (MarketConfig.isGlobal) void this.fetchDiscordCopy()
    void this.fetchUserInfo()
    void this.fetchIngotBalance()
    void this.fetchMonthlyCard()
  }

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
      const userInfo = await askForUser(true)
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
    // No place is kept for what can't be had.
    if (this.monthlyCard === undefined) this.applyCachedPatch({ monthlyCard: null }, '')
  }

  fetchChatTips() {
    return this.#load('tips', async () => {
      const toySn = DeviceListService.getVirtualToySn()
      const { roleId } = this
      if (UserCenter.isNotLogin()) return
      if (!roleId || !toySn) return { chatTips: { roleId, text: '' } }
      const { data } = await ApiClient.doPostRequest<{ tips?: string }>('/api/user/chatTips', {
        toySn,
        roleId,
      })
      return { chatTips: { roleId, text: data?.tips ?? '' } }
    })
  }

  /** Nothing while it isn't known. */
  tipsFor(roleId: Id | undefined): string | undefined {
    return this.chatTips && sameId(this.chatTips.roleId, roleId) ? this.chatTips.text : undefined
  }

  /** What can't be had stays as it is; nobody opened the drawer to read about that. */
  async #load(what: string, ask: () => Promise<Partial<PanelFacts> | undefined>) {
    const askedFor = getCacheKey()
    try {
      const facts = await ask()
      if (facts) this.applyCachedPatch(facts, askedFor)
    } catch (error) {
      log.warn('something is not up to date', { what, error })
    }
  }

  /** Facts about who was there when they were asked for; they may have left. */
  applyCachedPatch(facts: Partial<PanelFacts>, askedFor: string) {
    if (this.#life.isEnded || (askedFor && askedFor !== getCacheKey())) return
    if (askedFor) cache.set(askedFor, { ...cache.get(askedFor), ...facts })
    Object.assign(this, facts)
  }
}

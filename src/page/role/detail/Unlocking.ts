import { makeAutoObservable, runInAction } from 'mobx'
import { openIfStillThere } from '../../../components/openAfter'
import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { createLog } from '../../../core/log'
import { t } from '../../../i18n/KeyedI18n'
import { Router } from '../../../navigation/Router'
import { DeviceListService } from '../../../services/devices/DeviceListService'
import { ownToySn } from '../../../services/devices/ownToySn'
import { Checkout } from '../../../services/diamonds/Checkout'
import { PAID_ITEMS } from '../../../services/diamonds/paidItems'
import { RecentWrite } from '../../../services/RecentWrite'
import { ApiClient } from '../../../services/requests/ApiClient'
import {
  type CharacterDetail,
  RoleOwnership,
  requireCharacterDetail,
} from '../../../services/roles/CharacterDetail'
import { toastError, toastLong } from '../../../services/Toast'
import { offerOf } from './offerOf'
import type { RoleDetailHost } from './RoleDetailNewVM'

const log = createLog('Unlocking')

const DIAMONDS = 2

/** A way to pay for a role. */
export interface RoleUnlockOption {
  optionKey: string
  /** 2: diamonds; any other value: a card. */
  optionType?: number
  /** `PropTypes`. */
  propType?: number
  userPropId?: number | string
  propName?: string
  propDesc?: string
  /** Diamonds in the balance, or number of cards. */
  availableAmount?: number
  availableCount?: number
  /** "RECHARGE": confirming opens the diamond shop. */
  action?: string
}

interface RoleUnlockOptions {
  /** False: there is no choice, and diamonds are spent without the sheet. */
  showPopup?: boolean
  defaultOptionKey?: string
  options?: RoleUnlockOption[]
  /** The page's price when the options were asked for: one of them names it. */
  rolePrice?: number
}

/** Unlocks a role with diamonds or with a card. */
export class Unlocking {
  readonly #page: RoleDetailHost
  readonly #checkout = new Checkout()
  readonly #unlocked = new RecentWrite()
  #asking?: Promise<RoleUnlockOptions | undefined>
  /** Undefined while unknown. A failed refresh keeps it as long as the sheet is open. */
  offer?: RoleUnlockOptions
  isChoosing = false

  constructor(page: RoleDetailHost) {
    this.#page = page
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get isUnlocking() {
    return this.#checkout.isBusy
  }

  get options(): RoleUnlockOption[] {
    return this.offer?.options ?? []
  }

  /** Concurrent callers share one request. */
  async reqUnlockMethods(): Promise<RoleUnlockOptions | undefined> {
    this.#asking ??= this.#ask().finally(() => {
      this.#asking = undefined
    })
    return this.#asking
  }

  async onRoleAdd(): Promise<void> {
    if (this.isUnlocking) return
    let { offer } = this
    if (this.#asking || offer?.rolePrice !== this.#page.baseUnlockPrice) {
      offer = await this.#page.loading.showWhile(this.reqUnlockMethods)
      if (!offer) return toastError('获取解锁方式失败，请稍后重试')
    }
    if (!offer.showPopup) return this.#spendDiamonds()
    runInAction(() => (this.isChoosing = true))
  }

  async onUnlockMethodConfirm({ optionType, userPropId }: RoleUnlockOption): Promise<void> {
    this.isChoosing = false
    return optionType === DIAMONDS ? this.#spendDiamonds() : this.#unlock('PROP', [{ userPropId }])
  }

  /** Only shows a toast if the page has got another price since the offer was asked for. */
  async #spendDiamonds(): Promise<void> {
    if (this.offer?.rolePrice === this.#page.baseUnlockPrice) return this.#unlock('DIAMOND')
    toastLong(t('common.text.price_arrived'))
  }

  onUnlockMethodModalClose() {
    this.isChoosing = false
  }

  onUnlockRecharge() {
    this.isChoosing = false
    Router.gotoPage('MyDiamondPage', { fromPage: 'RoleDetailNewPage' })
  }

  /** Returns the role as it is after `unlock`, of which the server may not know yet. */
  withUnlocked(detail: CharacterDetail): CharacterDetail {
    const isStale = this.#unlocked.rejectsAsStale(() => offerOf(detail) === 'unlock', this.#page.reqDetail)
    return isStale
      ? { ...detail, alreadyHaveType: RoleOwnership.Unlocked, currentRoleExpired: false }
      : detail
  }

  end() {
    this.#unlocked.end()
    this.#checkout.end()
  }

  async #ask(): Promise<RoleUnlockOptions | undefined> {
    const { roleId, baseUnlockPrice: rolePrice } = this.#page
    try {
      const { data } = await ApiClient.query<RoleUnlockOptions>(
        '/api/badge/userProp/queryRoleUnlockOptions',
        { roleId, rolePrice },
      )
      runInAction(() => (this.offer = { ...data, rolePrice }))
      return this.offer
    } catch (error) {
      log.warn('[queryRoleUnlockOptions] failed', { error })
      runInAction(() => {
        if (!this.isChoosing) this.offer = undefined
      })
    }
  }

  #unlock(unlockMethod: 'DIAMOND' | 'PROP', props: { userPropId?: number | string }[] = []) {
    const { roleId, characterNo, baseUnlockPrice: rolePrice, alert, reqDetail } = this.#page
    const isOwned = async () => offerOf(await requireCharacterDetail(characterNo)) === 'chat'
    const pay = async () => {
      const isUnlocked = await this.#checkout.purchase(PAID_ITEMS.role(roleId), {
        price: () => (unlockMethod === 'DIAMOND' ? rolePrice : 0),
        wasBoughtMeanwhile: isOwned,
        prepare: () => ownToySn(t('roleDetailNew.toast.please_bind_first')),
        send: () =>
          ApiClient.mutate('/api/badge/role/unlock', {
            toySn: DeviceListService.getVirtualToySn(),
            roleId,
            rolePrice,
            unlockMethod,
            props,
          }),
        wasDelivered: isOwned,
        onInsufficientDiamonds: () =>
          alert.promptDiamonds({
            title: t('roleDetailNew.title.not_enough_diamonds'),
            message: t('roleDetailNew.text.the_current_diamond_balance_is'),
          }),
      })
      if (isUnlocked) this.#unlocked.confirm()
      background(reqDetail(), 'load the role as it is now')
      if (!isUnlocked) return
      appEvents.emit('ROLE_UNLOCK_SUCCESS', { roleId })
      return isUnlocked
    }
    return openIfStillThere(pay, () =>
      Router.gotoPage('IdsPage', { unlock: true, roleId, characterNo, roleData: this.#page.detailData }),
    )
  }
}

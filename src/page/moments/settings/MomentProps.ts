import dayjs from 'dayjs'
import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { appEvents } from '../../../core/AppEvents'
import { LatestTask } from '../../../core/LatestTask'
import { t } from '../../../i18n/KeyedI18n'
import { ownToySn } from '../../../services/devices/ownToySn'
import { Checkout } from '../../../services/diamonds/Checkout'
import { PAID_ITEMS } from '../../../services/diamonds/paidItems'
import { ServerRecord } from '../../../services/lists/ServerRecord'
import type { UserProp } from '../../../services/props/myProps'
import { PropTypes } from '../../../services/props/PropTypes'
import { buyProp, listProps } from '../../../services/props/propShop'
import { instantOf, type PropItem } from '../../../services/props/propUtil'
import { RecentWrite } from '../../../services/RecentWrite'
import { ScheduleType } from '../../../services/schedule/ScheduleConfig'
import { toastUnlessLoaded } from '../../../services/Toast'
import { fetchDynamicLife } from '../dynamicLife'
import type { MomentSettingVM } from './MomentSettingVM'

/** Returns until when a prop is valid, as text; empty if the server doesn't say. */
export function expiryOf(prop: UserProp | null | undefined): string {
  const suffix = t('momentSetting.expire_suffix')
  const words = prop?.expireDate || prop?.expireTime || prop?.deadlineDesc || prop?.remainingDesc
  if (words) return words.includes('到期') ? words : words + suffix
  const until = instantOf(prop?.deadlineTimestamp) || instantOf(prop?.deadlineTime)
  return until ? dayjs(until).format('YYYY.MM.DD') + suffix : ''
}

/** Props for moments: what is on sale, what the user owns, and purchases. */
export class MomentProps {
  readonly #host: MomentSettingVM
  readonly #checkout = new Checkout()
  readonly #own = new LatestTask()
  readonly #bought = new RecentWrite()
  readonly shop = new ServerRecord(listProps)
  /** The user's prop for daily posting; undefined while unknown, null if they have none. Only then it is on sale. */
  dynamicLife?: UserProp | null
  /** The prop whose purchase is to be confirmed. */
  selected?: PropItem
  isBought = false

  constructor(host: MomentSettingVM) {
    this.#host = host
    this.dynamicLife = fetchDynamicLife.last(host.roleId)
    makeAutoObservable(this, { dynamicLife: observableRef, selected: observableRef }, { autoBind: true })
  }

  get dynamicLifeOnSale(): PropItem | undefined {
    const { roleProps = [] } = this.shop.value ?? {}
    const props = roleProps.filter(({ propType }) => propType === PropTypes.DYNAMIC_LIFE)
    return props.find(({ propId }) => Number(propId) === this.#host.dynamicPropId) ?? props[0]
  }

  /** Returns the packs that pay for moments of a type. */
  packsFor = (type: ScheduleType) =>
    type === ScheduleType.TEXT
      ? []
      : (this.shop.value?.commonProps ?? []).filter(({ plotType }) => plotType === type)

  /** Keeps old values after a failure, so that a prop that was paid for isn't offered again. */
  async load(): Promise<void> {
    const onError = toastUnlessLoaded(this.dynamicLife !== undefined)
    await Promise.all([this.shop.revalidate(), this.#loadOwn().catch(onError)])
  }

  /** Only the newest answer counts: an earlier one may predate a purchase. */
  async #loadOwn() {
    await this.#own.run(
      () => fetchDynamicLife(this.#host.roleId),
      dynamicLife => {
        if (this.#bought.rejectsAsStale(() => !dynamicLife, this.load)) return
        this.dynamicLife = dynamicLife ?? null
      },
    )
  }

  select(prop: PropItem | undefined) {
    this.selected = prop
  }

  async buy(): Promise<void> {
    const prop = this.selected
    this.select(undefined)
    if (!prop) return
    const { roleId, alert, bought } = this.#host
    const isDynamicLife = prop.propType === PropTypes.DYNAMIC_LIFE
    const thing = isDynamicLife ? PAID_ITEMS.livingMoments : PAID_ITEMS.prop
    const isPaid = await this.#checkout.purchase(thing(prop, roleId), {
      price: () => prop.price ?? 0,
      // Of other props each order gives one more.
      ...(isDynamicLife && {
        wasBoughtMeanwhile: async () => (await fetchDynamicLife(roleId)) !== undefined,
      }),
      prepare: ownToySn,
      send: () => buyProp(prop, roleId),
      onInsufficientDiamonds: () => alert.promptDiamonds({ confirmText: t('momentSetting.alert.btn.buy') }),
      prices: this.shop,
    })
    if (!isPaid) return
    if (isDynamicLife) this.#bought.confirm()
    runInAction(() => {
      this.isBought = true
      // Unknown until the server has confirmed the new prop.
      if (this.dynamicLife === null) this.dynamicLife = undefined
    })
    appEvents.emit('PROP_BUY_SUCCESS')
    void bought(prop)
  }

  closeSuccess() {
    this.isBought = false
  }

  end = () => {
    this.#bought.end()
    this.#checkout.end()
    this.#own.cancel()
  }
}

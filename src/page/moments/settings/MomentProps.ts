import dayjs from 'dayjs'
import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import type { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { Till } from '../../../components/diamonds/Till'
import { THINGS } from '../../../components/diamonds/things'
import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import type { UserProp } from '../../../services/props/myProps'
import { PropTypes } from '../../../services/props/PropTypes'
import { buyProp, listProps } from '../../../services/props/propShop'
import { instantOf, type PropItem } from '../../../services/props/propUtil'
import { ScheduleType } from '../../../services/schedule/ScheduleConfig'
import { toastError } from '../../../services/Toast'
import { askForDynamicLife } from '../dynamicLife'

interface MomentPropsHost {
  readonly roleId: string
  readonly alert: ScreenAlert
  readonly dynamicPropId: number
  /** Something is owned that wasn't. */
  bought(prop: PropItem): void
}

/** Until when a prop is good, in words; empty when nobody says. */
export function expiryOf(prop: UserProp | null | undefined): string {
  const suffix = t('momentSetting.expire_suffix')
  const words = prop?.expireDate || prop?.expireTime || prop?.deadlineDesc || prop?.remainingDesc
  if (words) return words.includes('到期') ? words : words + suffix
  const until = instantOf(prop?.deadlineTimestamp) || instantOf(prop?.deadlineTime)
  return until ? dayjs(until).format('YYYY.MM.DD') + suffix : ''
}

/** What pays for pictures, films and daily moments: on sale, owned, and bought here. */
export class MomentProps {
  readonly #host: MomentPropsHost
  readonly #till = new Till()
  commonProps: readonly PropItem[] = []
  roleProps: readonly PropItem[] = []
  /** With it the role posts by itself. Null when the user has none: only then it is for sale. */
  dynamicLife?: UserProp | null
  /** People are asked whether they want it. */
  selected?: PropItem
  isBought = false

  constructor(host: MomentPropsHost) {
    this.#host = host
    makeAutoObservable(
      this,
      {
        commonProps: observableRef,
        roleProps: observableRef,
        dynamicLife: observableRef,
        selected: observableRef,
      },
      { autoBind: true },
    )
  }

  get dynamicLifeOnSale(): PropItem | undefined {
    const props = this.roleProps.filter(({ propType }) => propType === PropTypes.DYNAMIC_LIFE)
    return props.find(({ propId }) => Number(propId) === this.#host.dynamicPropId) ?? props[0]
  }

  /** Packs that pay for moments of that type. */
  packsFor = (type: ScheduleType) =>
    type === ScheduleType.TEXT ? [] : this.commonProps.filter(({ plotType }) => plotType === type)

  /** What can't be had stays as it was: a prop that was paid for isn't sold again. */
  async load(): Promise<void> {
    await Promise.all([this.#loadShop().catch(toastError), this.#loadOwn().catch(toastError)])
  }

  async #loadOwn() {
    const dynamicLife = await askForDynamicLife(this.#host.roleId)
    runInAction(() => {
      this.dynamicLife = dynamicLife ?? null
    })
  }

  select(prop: PropItem | undefined) {
    this.selected = prop
  }

  async buy(): Promise<void> {
    const prop = this.selected
    this.select(undefined)
    if (!prop) return
    const { roleId, alert, bought } = this.#host
    const thing = prop.propType === PropTypes.DYNAMIC_LIFE ? THINGS.livingMoments : THINGS.prop
    const isPaid = await this.#till.spend(thing(prop, roleId), {
      price: prop.price ?? 0,
      send: () => buyProp(prop, roleId),
      poor: () => alert.promptDiamonds({ confirmText: t('momentSetting.alert.btn.buy') }),
      refused: error => {
        toastError(error)
        // It may cost something else by now, or be gone.
        background(this.#loadShop(), 'load the shop anew')
      },
    })
    if (!isPaid) return
    runInAction(() => {
      this.isBought = true
      // What the user has now, the server has to say.
      if (this.dynamicLife === null) this.dynamicLife = undefined
    })
    appEvents.emit('PROP_BUY_SUCCESS')
    bought(prop)
  }

  closeSuccess() {
    this.isBought = false
  }

  end = () => this.#till.end()

  async #loadShop() {
    const found = await listProps()
    if (found) runInAction(() => Object.assign(this, found))
  }
}

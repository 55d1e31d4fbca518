import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { operationPrices } from '../../../services/CharacterOperateConfig'
import { Checkout, type Order } from '../../../services/diamonds/Checkout'
import type { PaidItem } from '../../../services/diamonds/paidItems'
import { ApiClient } from '../../../services/requests/ApiClient'
import type { CgVideoOption } from '../../../services/roles/form/RoleForm'
import { calculateBill, filmOptions, NO_FILMS, usualFilms } from '../../../services/roles/form/settlement'
import { ClothingTag } from '../../../services/roles/RoleCreateEnums'
import { toastLoadError } from '../../../services/Toast'
import type { RoleCreateVM } from './RoleCreateVM'

/** The costs of publishing: a total for the user, an itemised bill for the server. */
export class RolePrices {
  readonly #editor: RoleCreateVM
  readonly #checkout: Checkout
  readonly #list = operationPrices()
  /** Undefined until the server has answered. */
  quickCreateFirstDiscountUsed?: boolean = undefined
  /** Films that are generated together with the role. */
  selectedCGOption?: CgVideoOption = undefined

  constructor(editor: RoleCreateVM) {
    this.#editor = editor
    this.#checkout = new Checkout(editor.overlays.loading)
    makeAutoObservable(this, { selectedCGOption: observableRef }, { autoBind: true })
  }

  end() {
    this.#checkout.end()
    this.#list.end()
  }

  async load(onError = toastLoadError) {
    await Promise.all([this.#list.load(), this.reqQuickCreateFirstDiscountUsed(onError)])
  }

  get isKnown() {
    return this.#list.value !== undefined && this.quickCreateFirstDiscountUsed !== undefined
  }

  get prices() {
    return this.#list.value ?? {}
  }

  /** Resolves with undefined after a failure, which the user has been told. */
  ensureLoaded = async () => this.#list.value ?? this.#list.ensureLoaded()

  /** Returns undefined until the price list is loaded. */
  known = (price?: number) => (this.#list.value ? price : undefined)

  async reqQuickCreateFirstDiscountUsed(onError = toastLoadError) {
    try {
      const { data } = await ApiClient.query<{ used?: unknown }>(
        '/api/user/characterCreate/queryQuickCreateFirstDiscountUsed',
      )
      const used = data?.used
      if (typeof used === 'boolean') runInAction(() => (this.quickCreateFirstDiscountUsed = used))
    } catch (error) {
      onError(error)
    }
  }

  /** Resolves with true if the thing was ordered. */
  spend(paidItem: PaidItem, order: Order): Promise<boolean> {
    const { alert, outfits } = this.#editor
    const load = () => Promise.all([this.load(), outfits.reqClothList()])
    return this.#checkout.purchase(paidItem, {
      onInsufficientDiamonds: alert.promptDiamonds,
      prices: { ensureLoaded: this.ensureLoaded, load },
      ...order,
      price: () => this.known(order.price()),
    })
  }

  getOptionPrice = (key: string): number => this.prices[key] ?? 0

  get isQuickFirstCreate() {
    return this.quickCreateFirstDiscountUsed === false
  }

  get #quickKey() {
    if (this.quickCreateFirstDiscountUsed === undefined) return ''
    return this.isQuickFirstCreate ? 'first_quick_character' : 'nonfirst_quick_character'
  }

  get quickCost() {
    return this.getOptionPrice(this.#quickKey)
  }

  get quickCostWithoutDiscount() {
    return this.getOptionPrice('nonfirst_quick_character')
  }

  get #usualFilms() {
    return usualFilms(filmOptions(this.#editor.model.form))
  }

  preselectFilms() {
    if (!this.#editor.model.isEdit) this.selectedCGOption = this.#usualFilms ?? this.selectedCGOption
  }

  onCGCountSelect(option: CgVideoOption) {
    this.selectedCGOption = option
  }

  /** A published role gets no further films. */
  get #films() {
    if (this.#editor.model.isEdit) return { diamondKey: NO_FILMS, count: 0 }
    return this.selectedCGOption ?? this.#usualFilms
  }

  get expertSettlement() {
    const { model, outfits } = this.#editor
    // The option without films may have a price, which an edit doesn't pay.
    const prices = model.isEdit ? { ...this.prices, [NO_FILMS]: 0 } : this.prices
    return calculateBill(prices, outfits.clothList, outfits.selectedClothIds, this.#films)
  }

  get createRoleCost(): number {
    return this.expertSettlement.totalAmount
  }

  /** Quick mode has one price, which the bill splits between outfit and films. */
  get quickSettlement() {
    const total = this.quickCost
    const { operateKey, videoNumber, videoAmount } = calculateBill(this.prices, [], [], this.#films)
    const forFilms = videoNumber > 0 && videoAmount > 0 ? Math.floor(total / 2) : 0
    return {
      quickFirstCreate: this.isQuickFirstCreate,
      clothingOperateKey: this.#quickKey,
      useClothingList: [
        {
          clothNo: this.#editor.portrait.quickClothNo,
          clothingAmount: total - forFilms,
          clothingTag: ClothingTag.New,
        },
      ],
      operateKey,
      videoNumber,
      videoAmount: forFilms,
      totalAmount: total,
    }
  }

  /** The lowest price that the user may ask for the role. */
  get minimumRolePricing(): number {
    const fields = this.#editor.model.form?.publishSettings.flatMap(card => card.fields) ?? []
    // The form may contain the number as text.
    return Number(fields.find(({ key, min }) => key === 'pricing' && Number(min) >= 0)?.min ?? 0)
  }
}

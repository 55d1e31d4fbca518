import { makeAutoObservable } from 'mobx'
import { type Id, sameId } from '../../core/ids'
import { LatestTask } from '../../core/LatestTask'
import { ApiClient } from '../../services/requests/ApiClient'
import type { ChatVM } from '../chat/ChatVM'

/** Lengths of a short drama, in minutes. */
export const DRAMA_LENGTHS = [1, 2, 3] as const

interface PictureCosts {
  selfie?: unknown
  groupPhoto?: unknown
}
interface DramaCost {
  durationMin?: unknown
  diamond?: unknown
}
interface CostReply extends PictureCosts {
  /** Prices of roles that differ from the general ones. */
  roleCosts?: (PictureCosts & { roleId: Id })[]
  shortDrama?: DramaCost[]
}

/** Parses a number of diamonds, which may be a text; null if invalid. 0 is a valid price. */
export function priceOf(value: unknown): number | null {
  const price = value === null || value === undefined || value === '' ? Number.NaN : Number(value)
  return Number.isFinite(price) && price >= 0 ? price : null
}

/** Returns prices in diamonds by minutes. */
function parseShortDramaCosts(costs: readonly DramaCost[] | undefined): Record<number, number> {
  const prices: Record<number, number> = {}
  for (const { durationMin, diamond } of Array.isArray(costs) ? costs : []) {
    const length = DRAMA_LENGTHS.find(one => one === Number(durationMin))
    const price = priceOf(diamond)
    if (length && price !== null) prices[length] = price
  }
  return prices
}

/** Prices of pictures and dramas. Without a price nothing can be ordered. */
export class GenerationPrices {
  readonly #chat
  readonly #request = new LatestTask()
  #loading?: Promise<unknown>
  /** Prices for the current role. */
  selfieCostDiamond: number | null = null
  groupPhotoCostDiamond: number | null = null
  /** General prices. */
  selfieBaseDiamond: number | null = null
  groupPhotoBaseDiamond: number | null = null
  /** In diamonds, by minutes. */
  shortDramaPrices: Record<number, number> = {}

  constructor(chat: Pick<ChatVM, 'model' | 'device'>) {
    this.#chat = chat
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get generateDiamondCostLoading() {
    return this.#request.isRunning
  }

  /** Waits for the request in flight, or starts one. */
  async waitForCosts(): Promise<void> {
    await (this.#request.isRunning ? this.#loading : this.loadGenerateDiamondCosts())
  }

  /** Takes prices that came with another answer. */
  takeShortDramaCosts(costs: readonly DramaCost[] | undefined) {
    const prices = parseShortDramaCosts(costs)
    if (Object.keys(prices).length) this.shortDramaPrices = prices
  }

  /** Loads the prices of the current role; those of the last one go at once. */
  async loadGenerateDiamondCosts(): Promise<void> {
    this.#show({}, this.#chat.model.currentRoleId)
    await this.renew()
  }

  /** Loads the prices again. The present ones stay until then. */
  async renew(): Promise<void> {
    const { model, device } = this.#chat
    const userId = device.getUserId()
    const roleId = model.currentRoleId
    this.#loading = this.#request.run(
      () => ApiClient.query<CostReply>('/api/badge/role/generateDiamondCost', userId ? { userId } : {}),
      ({ data = {} }) => this.#show(data, roleId),
    )
    await this.#loading
  }

  stopLoading() {
    this.#request.cancel()
  }

  #show(costs: CostReply, roleId: Id) {
    const own = costs.roleCosts?.find(role => sameId(role.roleId, roleId))
    this.selfieBaseDiamond = priceOf(costs.selfie)
    this.groupPhotoBaseDiamond = priceOf(costs.groupPhoto)
    this.selfieCostDiamond = priceOf(own?.selfie) ?? this.selfieBaseDiamond
    this.groupPhotoCostDiamond = priceOf(own?.groupPhoto) ?? this.groupPhotoBaseDiamond
    this.shortDramaPrices = parseShortDramaCosts(costs.shortDrama)
  }
}

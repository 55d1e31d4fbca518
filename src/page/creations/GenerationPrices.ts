import { makeAutoObservable } from 'mobx'
import { type Id, sameId } from '../../core/ids'
import { Latest } from '../../core/Latest'
import { ApiClient } from '../../services/requests/ApiClient'
import type { CreationsHost } from './CreationsHost'

/** In minutes. */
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
  /** Some roles have prices of their own. */
  roleCosts?: (PictureCosts & { roleId: Id })[]
  shortDrama?: DramaCost[]
}

/** Diamonds, which may come as text. Nothing for what is no price; 0 is one. */
export function priceOf(value: unknown): number | null {
  const price = value === null || value === undefined || value === '' ? Number.NaN : Number(value)
  return Number.isFinite(price) && price >= 0 ? price : null
}

/** Diamonds by minutes. */
function parseShortDramaCosts(costs: readonly DramaCost[] | undefined): Record<number, number> {
  const prices: Record<number, number> = {}
  for (const { durationMin, diamond } of Array.isArray(costs) ? costs : []) {
    const length = DRAMA_LENGTHS.find(one => one === Number(durationMin))
    const price = priceOf(diamond)
    if (length && price !== null) prices[length] = price
  }
  return prices
}

/** What pictures and dramas cost. Without a price nothing can be ordered. */
export class GenerationPrices {
  readonly #chat: CreationsHost
  readonly #request = new Latest()
  #loading?: Promise<unknown>
  /** For the current role. */
  selfieCostDiamond: number | null = null
  groupPhotoCostDiamond: number | null = null
  /** For roles without a price of their own. */
  selfieBaseDiamond: number | null = null
  groupPhotoBaseDiamond: number | null = null
  /** Diamonds by minutes. */
  shortDramaPrices: Record<number, number> = {}
  generateDiamondCostLoading = false

  constructor(chat: CreationsHost) {
    this.#chat = chat
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Who asks while they are loading waits for them. */
  async waitForCosts(): Promise<void> {
    await (this.#request.isRunning ? this.#loading : this.loadGenerateDiamondCosts())
  }

  /** An answer to another question brought them along. */
  takeShortDramaCosts(costs: readonly DramaCost[] | undefined) {
    const prices = parseShortDramaCosts(costs)
    if (Object.keys(prices).length) this.shortDramaPrices = prices
  }

  async loadGenerateDiamondCosts(): Promise<void> {
    const { model, connection } = this.#chat
    const userId = connection.getUserId()
    const roleId = model.currentRoleId
    this.#show({}, roleId)
    this.generateDiamondCostLoading = true
    this.#loading = this.#request.run(
      () =>
        ApiClient.doPostRequest<CostReply>('/api/badge/role/generateDiamondCost', userId ? { userId } : {}),
      ({ data = {} }) => {
        this.#show(data, roleId)
        this.generateDiamondCostLoading = false
      },
    )
    try {
      await this.#loading
    } catch (error) {
      this.stopLoading()
      throw error
    }
  }

  stopLoading() {
    this.#request.cancel()
    this.generateDiamondCostLoading = false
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

import { makeAutoObservable } from 'mobx'
import { type Id, sameId } from '../../../core/ids'
import { Latest } from '../../../core/Latest'
import { ApiClient } from '../../../services/requests/ApiClient'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { Connection } from '../connection/Connection'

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
export function parseShortDramaCosts(costs: readonly DramaCost[] | undefined): Record<number, number> {
  const prices: Record<number, number> = {}
  for (const { durationMin, diamond } of Array.isArray(costs) ? costs : []) {
    const length = DRAMA_LENGTHS.find(one => one === Number(durationMin))
    const price = priceOf(diamond)
    if (length && price !== null) prices[length] = price
  }
  return prices
}

export interface GenerationPricesHost {
  readonly model: ChatScreenModel
  readonly connection: Pick<Connection, 'getUserId'>
}

/** What pictures and dramas cost. Without a price nothing can be ordered. */
export class GenerationPrices {
  readonly #chat: GenerationPricesHost
  readonly #request = new Latest()
  #loading?: Promise<unknown>

  constructor(chat: GenerationPricesHost) {
    this.#chat = chat
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Who asks while they are loading waits for them. */
  async waitForCosts(): Promise<void> {
    await (this.#request.isRunning ? this.#loading : this.loadGenerateDiamondCosts())
  }

  async loadGenerateDiamondCosts(): Promise<void> {
    const { model, connection } = this.#chat
    const { creations } = model
    const userId = connection.getUserId()
    const roleId = model.currentRoleId
    this.#show({}, roleId)
    creations.generateDiamondCostReady = false
    creations.generateDiamondCostLoading = true
    this.#loading = this.#request.run(
      () =>
        ApiClient.doPostRequest<CostReply>('/api/badge/role/generateDiamondCost', userId ? { userId } : {}),
      ({ data = {} }) => {
        this.#show(data, roleId)
        creations.generateDiamondCostReady = true
        creations.generateDiamondCostLoading = false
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
    this.#chat.model.creations.generateDiamondCostLoading = false
  }

  #show(costs: CostReply, roleId: Id) {
    const { creations } = this.#chat.model
    const own = costs.roleCosts?.find(role => sameId(role.roleId, roleId))
    creations.selfieBaseDiamond = priceOf(costs.selfie)
    creations.groupPhotoBaseDiamond = priceOf(costs.groupPhoto)
    creations.selfieCostDiamond = priceOf(own?.selfie) ?? creations.selfieBaseDiamond
    creations.groupPhotoCostDiamond = priceOf(own?.groupPhoto) ?? creations.groupPhotoBaseDiamond
    creations.shortDramaPrices = parseShortDramaCosts(costs.shortDrama)
  }
}

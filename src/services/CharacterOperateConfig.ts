import { ServerRecord } from './lists/ServerRecord'
import { ApiClient } from './requests/ApiClient'

/** The price of one operation, in diamonds. */
interface OperateConfigItem {
  key: string
  diamondValue: number
}

/** What everything costs that is made to order: roles, their outfits and pictures. */
export const CharacterOperateConfig = {
  async requestConfigs(): Promise<OperateConfigItem[]> {
    const { data } = await ApiClient.doPostRequest<OperateConfigItem[]>(
      '/api/character/queryCharacterOperateConfigList',
    )
    return Array.isArray(data) ? data : []
  },
}

/** By operation, in diamonds. Nothing as long as the servers haven't said. */
export type OperationPrices = Readonly<Record<string, number>> | undefined

/** What isn't on the list costs nothing. */
export const priceIn = (prices: OperationPrices, operation: string): number | undefined =>
  prices && (prices[operation] ?? 0)

/** All prices, for a screen that shows them. An empty list changes nothing. */
export function operationPrices(options?: ConstructorParameters<typeof ServerRecord>[1]) {
  const prices: ServerRecord<OperationPrices> = new ServerRecord(async () => {
    const list = await CharacterOperateConfig.requestConfigs()
    return list.length
      ? Object.fromEntries(list.map(({ key, diamondValue }) => [key, diamondValue]))
      : prices.value
  }, options)
  return prices
}

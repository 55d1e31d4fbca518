import { ServerRecord } from './lists/ServerRecord'
import { fetchList } from './requests/fetchList'

/** The price of one operation, in diamonds. */
interface OperateConfigItem {
  key: string
  diamondValue: number
}

/** Prices for creating roles, outfits and pictures. */
export const CharacterOperateConfig = {
  requestConfigs: () => fetchList<OperateConfigItem>('/api/character/queryCharacterOperateConfigList'),
}

/** Prices in diamonds by operation. A missing operation is free. */
export type OperationPrices = Readonly<Record<string, number>>

/** Returns undefined until the prices are loaded. */
export const priceIn = (prices: OperationPrices | undefined, operation: string): number | undefined =>
  prices && (prices[operation] ?? 0)

/** Prices for a screen that shows them. An empty list from the server keeps the earlier prices. */
export function operationPrices(options?: ConstructorParameters<typeof ServerRecord>[1]) {
  const prices: ServerRecord<OperationPrices> = new ServerRecord(async () => {
    const list = await CharacterOperateConfig.requestConfigs()
    return list.length
      ? Object.fromEntries(list.map(({ key, diamondValue }) => [key, diamondValue]))
      : (prices.value ?? {})
  }, options)
  return prices
}

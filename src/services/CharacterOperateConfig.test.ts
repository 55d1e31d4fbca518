import { expect, test, vi } from 'vitest'
import { CharacterOperateConfig, operationPrices, priceIn } from './CharacterOperateConfig'

test('all is free where the servers have no prices', async () => {
  vi.spyOn(CharacterOperateConfig, 'requestConfigs').mockResolvedValue([])
  const prices = operationPrices()
  await prices.load()
  expect(priceIn(prices.value, 'generate_avatar')).toBe(0)
})

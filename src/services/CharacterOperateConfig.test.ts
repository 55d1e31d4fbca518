import { expect, test, vi } from 'vitest'
import { CharacterOperateConfig, operationPrices, priceIn } from './CharacterOperateConfig'

test('without a price list everything is free; a later empty list keeps the prices', async () => {
  const requestConfigs = vi.spyOn(CharacterOperateConfig, 'requestConfigs')
  const prices = operationPrices()
  const shown: unknown[] = []
  for (const list of [[], [{ key: 'generate_avatar', diamondValue: 5 }], []]) {
    requestConfigs.mockResolvedValueOnce(list)
    await prices.load()
    shown.push(priceIn(prices.value, 'generate_avatar'))
  }
  expect(shown).toEqual([0, 5, 5])
})

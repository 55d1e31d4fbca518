import { expect, test } from 'vitest'
import { createMarketConfig } from './MarketConfig'

const SIX = ['en-US', 'ja-JP', 'ko-KR', 'es-ES', 'zh-TW', 'zh-CN']

test.each([
  ['nothing', {}, 'china', ['zh-CN']],
  ['no market', { market: '', supportedLanguages: ['zh-CN', 'zh-TW'] }, 'china', ['zh-CN', 'zh-TW']],
  ['no languages', { market: 'china', supportedLanguages: [] }, 'china', ['zh-CN']],
  ['the market abroad', { market: 'global', supportedLanguages: 'en-US' }, 'global', SIX],
  [
    'languages of its own abroad',
    { market: 'global', supportedLanguages: ['fr-FR', 'zh-CN'] },
    'global',
    ['fr-FR', 'zh-CN', ...SIX.slice(0, 5)],
  ],
  ['a market of its own', { market: 'lab' }, undefined, ['zh-CN']],
])('a host that tells %s', (_case, host, edition, supportedLanguages) => {
  expect(createMarketConfig(host)).toMatchObject({
    isGlobal: edition === 'global',
    isChina: edition === 'china',
    requiresRealNameAuth: edition === 'china',
    supportsHardwareDevice: edition === 'china',
    supportedLanguages,
  })
})

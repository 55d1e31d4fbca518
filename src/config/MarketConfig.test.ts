import { expect, test } from 'vitest'
import { LanguageKey } from '../i18n/texts/languages'
import { createMarketConfig } from './MarketConfig'

const ALL = createMarketConfig({ market: 'global' }).supportedLanguages

test('all of the app’s languages are offered abroad', () => {
  expect([...ALL].sort()).toEqual(Object.values(LanguageKey).sort())
})

test.each([
  ['nothing', {}, 'china', ['zh-CN']],
  ['no market', { market: '', supportedLanguages: ['zh-CN', 'zh-TW'] }, 'china', ['zh-CN', 'zh-TW']],
  ['no languages', { market: 'china', supportedLanguages: [] }, 'china', ['zh-CN']],
  ['the market abroad', { market: 'global', supportedLanguages: 'en-US' }, 'global', ALL],
  [
    'languages of its own abroad',
    { market: 'global', supportedLanguages: ['xx-XX', 'zh-CN'] },
    'global',
    ['xx-XX', 'zh-CN', ...ALL.filter(language => language !== 'zh-CN')],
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

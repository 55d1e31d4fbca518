import { afterEach, expect, test } from 'vitest'
import { KeyedI18n } from '../../../../i18n/KeyedI18n'
import { loadOverrides, setupLanguage } from '../../../../i18n/SourceTextI18n'
import { LanguageKey } from '../../../../i18n/texts'
import { storage } from '../../../../native/files/storage'
import { insertClothingPrompt } from './clothingPrompt'

afterEach(() => KeyedI18n.setLang(LanguageKey.zhCN))

// "|" is the caret.
test.each([
  { language: LanguageKey.enUS, name: 'Coat', before: 'hello| world', after: 'hello Put on Coat| world' },
  { language: LanguageKey.enUS, name: 'Coat', before: '|hello', after: 'Put on Coat| hello' },
  { language: LanguageKey.zhCN, name: '外套', before: '你好|呀', after: '你好换上外套|呀' },
  { language: LanguageKey.enUS, name: ' ', before: 'hello| world', after: 'hello| world' },
])('$language: "$before" and an outfit', ({ language, name, before, after }) => {
  KeyedI18n.setLang(language)
  const { text, cursor } = insertClothingPrompt(before.replace('|', ''), name, before.indexOf('|'))
  expect(`${text.slice(0, cursor)}|${text.slice(cursor)}`).toBe(after)
})

test('a stored translation without a place for the name doesn’t count', async () => {
  await storage.setItem('app_languageInfo_key', JSON.stringify({ '换上${clothName}': { t: 'Put it on' } }))
  setupLanguage(LanguageKey.enUS)
  await loadOverrides()
  expect(insertClothingPrompt('', 'Coat', 0).text).toBe('Put on Coat')
})

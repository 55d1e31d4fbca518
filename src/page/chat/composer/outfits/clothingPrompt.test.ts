import { afterEach, expect, test } from 'vitest'
import { KeyedI18n } from '../../../../i18n/KeyedI18n'
import { LanguageKey } from '../../../../i18n/texts'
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

import { afterEach, expect, test, vi } from 'vitest'
import { storage } from '../native/files/storage'
import { KeyedI18n, KeyedTexts, matchLanguageTag, type TextKey } from './KeyedI18n'
import { FitStr, getLocale, loadOverrides, mapGenderI18n, noTranslate, setupLanguage } from './SourceTextI18n'
import { keyedText, LanguageKey } from './texts'

const OK: TextKey = 'common.btn.ok'

afterEach(() => {
  KeyedI18n.setLang(LanguageKey.zhCN)
})

test.each([
  ['en_GB', 'en-US'],
  ['ZH-hant', 'zh-TW'],
  ['zh_HK', 'zh-TW'],
  ['zh-Hans-HK', 'zh-CN'],
  ['es', 'es-ES'],
  ['xx-XX', null],
  ['', null],
])('the tag "%s" speaks %s', (tag, language) => expect(matchLanguageTag(tag)).toBe(language))

test('the server’s texts go before the app’s own, also after a restart without network', async () => {
  const asked = vi.fn(async () => ({
    data: { version: '3', translations: { [OK]: 'Fine, ${name}', 'apollo.x': 'Remote' } },
  }))
  const texts = new KeyedTexts()
  texts.setLang('en-US')
  expect(await texts.preload(asked)).toBe(true)
  expect(texts.t(OK, { values: { name: '$&' } })).toBe('Fine, $&')

  const restarted = new KeyedTexts()
  restarted.setLang('en-US')
  expect(restarted.t(OK)).toBe(keyedText(OK, 'en-US'))
  expect(await restarted.preload(() => Promise.reject(new Error('offline')))).toBe(false)
  expect(restarted.tOr('apollo.x', 'Local')).toBe('Remote')
  expect(restarted.tOr('apollo.y', 'Local ${n}', { values: { n: 2 } })).toBe('Local 2')

  await restarted.preload(asked)
  expect(asked).toHaveBeenLastCalledWith('/api/badge/user/i18n/getList', { version: '3' })
})

test.each<[string, unknown, boolean]>([
  ['nothing is new', { notModified: true, version: '4' }, true],
  ['new texts and none at once', { notModified: true, translations: { [OK]: 'Bad' } }, false],
  ['neither', { version: '4' }, false],
  ['no record', 'texts', false],
])('an answer that says "%s" keeps the held texts', async (_case, answer, isApplied) => {
  const texts = new KeyedTexts()
  texts.setLang('en-US')
  await texts.preload(async () => ({ data: { version: '3', translations: { [OK]: 'Held' } } }))
  expect(await texts.preload(async () => ({ data: answer }))).toBe(isApplied)
  expect(texts.t(OK)).toBe('Held')
})

test('a sentence of the code is translated, unless it is marked as done or nobody knows it', async () => {
  setupLanguage('ja-JP')
  expect(getLocale()).toBe('ja-JP')
  expect([FitStr('男'), mapGenderI18n(2), mapGenderI18n(undefined)]).toEqual(['男性', '女性', undefined])
  expect([FitStr('没有人知道 ${n}', { values: { n: 5 } }), FitStr(undefined)]).toEqual(['没有人知道 5', ''])
  expect(FitStr('${name}: ${price}', { values: { name: '${price} $&', price: 5 } })).toBe('${price} $&: 5')
  expect(FitStr(noTranslate(noTranslate('男')))).toBe('男')
  expect([FitStr(['男', '女'], { tmpKey: 'en-US' }), getLocale()]).toEqual([['Male', 'Female'], 'ja-JP'])
})

test('a translation that the phone holds wins; damaged ones are ignored', async () => {
  await storage.setItem('app_languageInfo_key', '{"取消":{"t":"Back"},"女":{"t":5},"其他":{"t":""}}')
  setupLanguage('en-US')
  await loadOverrides()
  expect([FitStr('取消'), FitStr('女'), FitStr('其他')]).toEqual(['Back', 'Female', ''])
  await storage.setItem('app_languageInfo_key', '{"取消":')
  await loadOverrides()
  expect(FitStr('女')).toBe('Female')
})

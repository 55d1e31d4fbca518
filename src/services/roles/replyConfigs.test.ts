import { expect, test } from 'vitest'
import { KeyedI18n } from '../../i18n/KeyedI18n'
import { resolveBracketTtsConfig, sortReplyOptions } from './replyConfigs'

test('replies without brackets are offered first, and what is new last', () => {
  const types = (...given: number[]) =>
    sortReplyOptions(given.map(type => ({ type }))).map(({ type }) => type)
  expect(types(5, 1, 0)).toEqual([0, 1, 5])
})

test('an older configuration is shown in the words of today, one without options in the app’s own', () => {
  KeyedI18n.setLang('en-US')
  const titles = (titled: string[]) =>
    resolveBracketTtsConfig({
      bracketTts: { options: titled.map((title, type) => ({ type, title })) },
    }).options.map(({ title }) => title)
  const today = ['不读括号内容', '读括号内容']
  expect(titles(['不念括号中的内容', '念括号中的内容'])).toEqual(titles(today))
  expect(titles([])).toEqual(titles(today))
})

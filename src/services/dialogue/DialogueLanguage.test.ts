import { expect, test } from 'vitest'
import { LanguageOptions } from '../../i18n/SourceTextI18n'
import {
  getDialogueLanguageLabel,
  getDialogueVoiceLanguageOptions,
  getVoiceLanguageEmptyText,
  isDialogueLanguageConfigEnabled,
  resolveDefaultVoiceLanguage,
} from './DialogueLanguage'

test.each([
  [true, undefined, true],
  ['true', undefined, true],
  ['TRUE', 7, false],
  [[null, ' 7 '], 7, true],
  [[7], ' 7', true],
  [[''], '', false],
  [[7], 17, false],
])('the switch %j, asked for user %j, says %s', (value, user, isOn) => {
  expect(isDialogueLanguageConfigEnabled(value, user)).toBe(isOn)
})

test('a voice offers all languages, and marks those that it can’t speak', () => {
  const options = getDialogueVoiceLanguageOptions(['en-US'])
  expect(options).toHaveLength(LanguageOptions.length)
  expect(options.filter(({ disabled, subtitle }) => !disabled && !subtitle)).toEqual([
    expect.objectContaining({ value: 'en-US', label: 'English（en-US）' }),
  ])
  expect(getDialogueVoiceLanguageOptions(null)).toEqual([])
  expect(getDialogueLanguageLabel('xx')).toBe('xx')
})

test('a voice that speaks nothing that people chose begins with what it has', () => {
  expect(resolveDefaultVoiceLanguage(['ko-KR', 'ja-JP'])).toBe('ko-KR')
  expect(resolveDefaultVoiceLanguage(['ko-KR', 'en-US'])).toBe('en-US')
  expect(resolveDefaultVoiceLanguage([])).toBe('')
})

test('why there is nothing to choose has three answers', () => {
  expect(new Set([undefined, null, [], ['en-US']].map(getVoiceLanguageEmptyText)).size).toBe(4)
})

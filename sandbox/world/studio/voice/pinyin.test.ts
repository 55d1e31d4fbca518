/*
 * Checks three conversions of `pinyin`. Spaces are removed first, so the grouping into words isn't
 * tested.
 */
import { expect, test } from 'vitest'
import { pinyin } from './pinyin'

test.each([
  ['marks become pauses', '晚上好，请坐。', 'wan3shang4hao3,qing3zuo4.'],
  ['a character with two readings', '我得走了', 'wo3dei3zou3le5'],
  ['a syllable that the synthesiser would misread', '什么', 'shen2[[m@11]]'],
])('%s', (_case, text, spoken) => expect(pinyin(text).replaceAll(' ', '')).toBe(spoken))

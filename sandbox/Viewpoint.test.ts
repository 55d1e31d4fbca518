import { expect, test } from 'vitest'
import { Viewpoint } from './Viewpoint'

const cookies = { en: 'Two cats, dry biscuits.', zh: '两只猫只吃干的饼干。' }

test.each([
  ['es-ES', 'Two cats, dry biscuits.'],
  ['zh-CN', '两只猫只吃干的饼干。'],
  ['zh-TW', '兩隻貓只吃乾的餅乾。'],
])('%s reads the world as it writes itself', (tag, text) =>
  expect(new Viewpoint('', tag).read(cookies)).toBe(text),
)

test('what a server refuses is said in the reader’s language', () =>
  expect(new Viewpoint('', 'ja-JP').read({ en: 'Not enough diamonds.', zh: '钻石余额不足' })).toBe(
    'ダイヤが足りません。',
  ))

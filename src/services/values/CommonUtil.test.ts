import { expect, test } from 'vitest'
import { CommonUtil } from './CommonUtil'

test.each([
  [CommonUtil.secretMobile('+86 13812345678'), '138****5678'],
  [CommonUtil.secretMobile('12-34'), '12-34'],
  [CommonUtil.limitStr('你好吗', 4), '你好'],
  [CommonUtil.limitStr('a😀b', 4), 'a'],
  [CommonUtil.formatMinutesSeconds(65_000), "1'5''"],
  [CommonUtil.formatMinutesSeconds(60_999), "1'"],
  [CommonUtil.formatMinutesSeconds(999), ''],
  [CommonUtil.getVideoPlayDurationString(65), '01:05'],
  [CommonUtil.getVideoPlayDurationString(3665.9), '01:01:05'],
  [CommonUtil.getVideoPlayDurationString(-1), '00:00'],
])('%s reads as %s', (text, expected) => expect(text).toBe(expected))

test('only a plain record with something in it is one that is not empty', () => {
  const values = [{ a: 1 }, {}, [1], new Date(), new Error('x'), null, 'text']
  expect(values.filter(CommonUtil.isObjectNotEmpty)).toEqual([{ a: 1 }])
})

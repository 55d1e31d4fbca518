import { expect, test } from 'vitest'
import { TextCheckUtil } from './TextCheckUtil'

test('a name loses its emoji and keeps everything else', () =>
  expect(TextCheckUtil.removeEmojis('李🇨🇳 A👨‍👩‍👧‍👦n👩🏽‍🚀n·7️⃣7#*❤️🏴󠁧󠁢󠁥󠁮󠁧󠁿-é🏿')).toBe('李 Ann·7#*-é'))

/*
 * Compares the order in which the playlist plays its clips with a written-out string, one letter
 * per clip. A constant in place of chance makes each order predictable.
 */
import { expect, test } from 'vitest'
import { SegmentPlaylist } from './SegmentPlaylist'

const segments = (names: string) => [...names].map(url => ({ url, role: url < 'a' ? 'idle' : 'disturb' }))

/** Capital letters are idle clips, small ones movements. */
test.each([
  ['ten rests in a row force a movement', 'ABd', 0.99, true, 'ABABABABABdABA'],
  ['a movement is always followed by a rest', 'ABd', 0, true, 'AdBdAdBdA'],
  ['unless the server allows movements in a row', 'ABd', 0, false, 'Adddd'],
  ['of three rests the last one is left out', 'ABCd', 0.99, true, 'ACBCBCBC'],
  ['of four the last two', 'ABCD', 0, true, 'ABCABC'],
  ['one clip repeats', 'A', 0, true, 'AAA'],
  ['movements alone alternate', 'ab', 0.5, true, 'abab'],
])('%s', (_case, names, luck, idleAfterDisturb, plays) => {
  const list = new SegmentPlaylist({
    videos: segments(names),
    playStrategy: { idleAfterDisturb },
    // The same number decides both role and clip: 0.99 refuses a movement until its probability is
    // 1 and takes the last candidate, 0 does the opposite.
    random: () => luck,
  })
  // The constructor has already advanced once, so the first clip is read without `advance`.
  let seen = list.current!.url
  while (seen.length < plays.length) seen += list.advance()!.url
  expect(seen).toBe(plays)
})

test('the clip that shows already is the first', () => {
  const first = (firstUrl: string) => new SegmentPlaylist({ videos: segments('dAB'), firstUrl }).current?.url
  expect([first('B'), first('B?Signature=1'), first('gone')]).toEqual(['B', 'B', 'A'])
})

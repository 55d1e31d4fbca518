import { beforeEach, expect, test, vi } from 'vitest'
import { reuseSignedUrls } from './signedUrls'

beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-01-01T12:00:00Z') }))

const at = (time: string) => Date.parse(`2026-01-01T${time}Z`) / 1000
const fresh = `https://media/a.png?x-oss-process=w_100&Expires=${at('14:00')}&Signature=new`

test.each([
  ['it still holds', `Expires=${at('13:00')}&Signature=old`, true],
  ['it has expired', `Expires=${at('11:00')}&Signature=old`, false],
  ['it tells when it was signed, and holds', 'X-Tos-Date=20260101T113000Z&X-Tos-Expires=3600', true],
  ['it tells when it was signed, and has expired', 'X-Amz-Date=20260101T100000Z&X-Amz-Expires=3600', false],
  ['it doesn’t say until when it holds', 'auth_key=1-old', true],
])('a picture keeps its address as long as that can be opened: %s', (_case, signature, isKept) => {
  const old = `https://media/a.png?${signature}&x-oss-process=w_100`
  expect(reuseSignedUrls(fresh, old)).toBe(isKept ? old : fresh)
})

test('a picture is known wherever it stands now; all else is as the server says it', () => {
  const old = fresh.replace('new', 'old')
  const other = fresh.replace('a.png', 'b.png')
  const large = fresh.replace('w_100', 'w_200')
  const known = [{ id: 1, name: 'What?', items: [{ url: old }] }]
  expect(
    reuseSignedUrls(
      [
        { id: 2, items: [{ url: other }, { url: large }] },
        { id: 1, name: 'Why?', items: [{ cover: fresh, size: null }] },
      ],
      known,
    ),
  ).toEqual([
    { id: 2, items: [{ url: other }, { url: large }] },
    { id: 1, name: 'Why?', items: [{ cover: old, size: null }] },
  ])
})

test('a picture that is there twice keeps both of its addresses', () => {
  const known = { url: fresh.replace('new', 'one'), videos: [{ url: fresh.replace('new', 'two') }] }
  expect(reuseSignedUrls({ url: fresh, videos: [{ url: fresh }] }, known)).toEqual(known)
})

test.each([
  ['words', 'Guess what? #rain', 'Guess what? #sun'],
  ['JSON texts', `{"url":"${fresh}","state":1}`, `{"url":"${fresh}","state":2}`],
])('%s that hold what looks like an address are taken as the server says them now', (_case, before, now) => {
  expect(reuseSignedUrls({ text: now }, { text: before })).toEqual({ text: now })
})

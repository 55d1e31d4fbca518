import { expect, test } from 'vitest'
import { inAlbum, type Moment, mergeAvailableMoments, tilePicture } from './Moment'

const words: Moment = { id: 3, libraryId: 30, currentLevel: 1 }
const film: Moment = { id: 2, libraryId: 20, currentLevel: 3, items: [{ url: 'a film' }] }
const drama: Moment = { id: 9, libraryId: 20, momentType: 2 }

test('a newest page brings what is new, and takes nothing away', () => {
  const news: Moment = { id: 4, libraryId: 40 }
  const painted: Moment = { ...words, currentLevel: 2, items: [{ url: 'a picture' }] }
  // A late answer from before the film was generated.
  const late: Moment = { ...film, currentLevel: 2, items: [], location: 'the old bridge' }
  expect(mergeAvailableMoments([words, film, drama], [news, painted, late])).toEqual([
    news,
    painted,
    { ...film, location: 'the old bridge' },
    drama,
  ])
})

test('an album keeps records that share a moment of the library', () => {
  const held = [1, 2, 3].map(id => ({ id, libraryId: id < 3 ? 'a' : 'b' }))
  expect(mergeAvailableMoments(held, held, inAlbum)).toEqual(held)
})

test.each([
  ['of its own', 'https://image.invalid/small.png', /small\.png$/],
  [
    'that is the whole picture',
    'https://image.invalid/whole.png',
    /whole\.png\?x-tos-process=image%2Fresize/,
  ],
  ['that is missing', '', /whole\.png\?x-tos-process=image%2Fresize/],
])('a tile loads a small picture: a thumbnail %s', (_which, thumbnailUrl, shown) =>
  expect(tilePicture({ url: 'https://image.invalid/whole.png', thumbnailUrl })).toMatch(shown),
)

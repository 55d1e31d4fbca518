import { beforeEach, expect, test, vi } from 'vitest'
import { setAway } from '../../../../../simulator/react-native/AppState'
import { appEvents } from '../../../../core/AppEvents'
import type { LocalPhoto, LocalPhotos } from '../../../../native/pictures/localPhotos'
import { AlbumPhotos } from './AlbumPhotos'

beforeEach(() => void vi.useFakeTimers())

const photo = (id: number): LocalPhoto => ({ id: `${id}`, uri: `photo ${id}`, width: 1, height: 1 })
const passTime = (time = 0) => vi.advanceTimersByTimeAsync(time)

/** The open photo strip of a phone with 15 photos. */
async function openAlbum({ isAllowed = true } = {}) {
  let tell = () => {}
  const phone = { photos: Array.from({ length: 15 }, (_, id) => photo(id)), fails: false, isAllowed }
  const library = {
    ensureChatAlbumPermission: async () => phone.isAllowed,
    async getLocalPhotos({ first, after = '0' }) {
      if (phone.fails) throw new Error('busy')
      const end = Number(after) + first
      const photos = phone.photos.slice(Number(after), end)
      return { photos, endCursor: `${end}`, hasNextPage: end < phone.photos.length }
    },
    observe(listener) {
      tell = listener
      return () => {}
    },
  } as Partial<LocalPhotos> as LocalPhotos
  const album = new AlbumPhotos(library)
  const close = album.start()
  await passTime()
  return { album, close, phone, change: () => tell() }
}

test('photos come page by page, and none twice', async () => {
  const { album, phone } = await openAlbum()
  expect([album.photos.length, album.selected?.id]).toEqual([10, '0'])
  // A new photo moves the others to later places.
  phone.photos.unshift(photo(99))
  album.loadMore()
  await passTime()
  album.loadMore()
  expect([album.photos.length, album.status]).toEqual([15, 'shown'])
})

test('a refusal is told apart from a failure, which can be tried again', async () => {
  expect((await openAlbum({ isAllowed: false })).album.status).toBe('refused')
  const { album, phone, change } = await openAlbum()
  phone.fails = true
  album.loadMore()
  await passTime()
  expect([album.photos.length, album.status]).toEqual([10, 'failed'])
  phone.fails = false
  album.loadMore()
  await passTime()
  expect([album.photos.length, album.status]).toEqual([15, 'shown'])
  // All pages are loaded when the library changes.
  phone.photos.unshift(photo(99))
  phone.fails = true
  change()
  await passTime(250)
  expect([album.photos.length, album.status]).toEqual([15, 'failed'])
  phone.fails = false
  album.loadMore()
  await passTime()
  expect([album.photos[0]?.id, album.status]).toEqual(['99', 'shown'])
})

test('a photo that is taken meanwhile is there when the user comes back', async () => {
  const { album, phone, change } = await openAlbum()
  setAway(true)
  phone.photos.unshift(photo(99))
  change()
  await passTime(1000)
  expect(album.photos[0]?.id).toBe('0')
  setAway(false)
  appEvents.emit('APP_STATE_CHANGE', 'active')
  await passTime(250)
  expect([album.photos[0]?.id, album.selected?.id]).toEqual(['99', '0'])
})

test('who allows it in the settings finds the photos when they come back', async () => {
  const { album, phone } = await openAlbum({ isAllowed: false })
  phone.isAllowed = true
  appEvents.emit('APP_STATE_CHANGE', 'active')
  await passTime(250)
  expect([album.photos.length, album.status]).toEqual([10, 'shown'])
})

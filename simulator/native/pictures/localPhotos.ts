import type { LocalPhoto, LocalPhotos } from '../../../src/native/pictures/localPhotos'
import { permissions } from '../permissions'

/** Colours of the upper sky, the lower sky and the hills, and the light in the sky. */
const PLACES = [
  ['#ffb38a', '#ffe3b8', '#7a4a6d', 'sun'],
  ['#101a3c', '#3d4f8a', '#0a1022', 'moon'],
  ['#7cc4f0', '#dff3ff', '#4f8a5b', 'sun'],
  ['#2b1a4f', '#a35b9e', '#170d2e', 'moon'],
  ['#ffcf70', '#fff1c9', '#b5713a', 'sun'],
  ['#0d2430', '#2f7f86', '#081a20', 'moon'],
  ['#f2a1b8', '#fde3ea', '#86506b', 'sun'],
] as const

/** Draws a photo of a holiday by the sea. Each phone has the same ones. */
function draw(index: number): LocalPhoto {
  const [above, below, hills, light] = PLACES[index % PLACES.length]!
  const isUpright = index % 3 !== 1
  const [width, height] = isUpright ? [960, 1280] : [1280, 960]
  const x = Math.round(width * (0.2 + ((index * 37) % 60) / 100))
  const wave = (level: number, swing: number) =>
    `M0 ${height * level}Q${width / 4} ${height * (level - swing)} ${width / 2} ${height * level}` +
    `T${width} ${height * level}V${height}H0Z`
  const picture =
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">` +
    `<linearGradient id="a" x2="0" y2="1"><stop stop-color="${above}"/><stop offset="1" stop-color="${below}"/>` +
    `</linearGradient><rect width="100%" height="100%" fill="url(#a)"/>` +
    `<circle cx="${x}" cy="${height * 0.32}" r="90" fill="${light === 'sun' ? '#fff6d8' : '#e8ecff'}"/>` +
    (light === 'moon' ? `<circle cx="${x + 40}" cy="${height * 0.3}" r="80" fill="${above}"/>` : '') +
    `<path d="${wave(0.66, 0.08)}" fill="${hills}" opacity=".55"/>` +
    `<path d="${wave(0.78, -0.06 - (index % 4) / 50)}" fill="${hills}"/></svg>`
  const uri = `data:image/svg+xml,${encodeURIComponent(picture)}`
  return { id: `photo-${index}`, uri, width, height }
}

const library = Array.from({ length: 14 }, (_, index) => draw(index))

export const localPhotos: LocalPhotos = {
  isSupported: true,
  async ensureChatAlbumPermission(requestPermission) {
    const state = await (requestPermission ? permissions.request('photos') : permissions.check('photos'))
    return state === 'granted'
  },
  async getLocalPhotos({ first, after = '0' }) {
    const end = Number(after) + first
    return {
      photos: library.slice(Number(after), end),
      endCursor: String(end),
      hasNextPage: end < library.length,
    }
  },
  async getLocalPhotoThumbnail(id) {
    const photo = library.find(one => one.id === id)
    if (!photo) throw new Error('There is no such photo')
    return photo.uri
  },
  // The library never changes.
  observe: () => () => {},
  sourceOf: ({ uri = '' }) => uri,
}

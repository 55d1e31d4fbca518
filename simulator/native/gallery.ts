import type { Gallery } from '../../src/native/gallery'
import { addressOf, files } from './files'

/** The browser's downloads are the phone's gallery. */
async function save(place: string) {
  const link = document.createElement('a')
  link.href = await addressOf(place)
  link.download = place.split(/[?#]/)[0]!.split('/').pop()!
  link.click()
}

export const gallery: Gallery = {
  saveImage: save,
  saveVideo: save,
  saveCachedImage: save,
  async getCachedImageFile(url) {
    const path = `${files.caches}/picture-${encodeURIComponent(url)}`
    await files.download(url, path)
    return path
  },
}

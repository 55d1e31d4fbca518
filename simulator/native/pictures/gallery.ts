import type { Gallery } from '../../../src/native/pictures/gallery'
import { download } from '../../phone/download'
import { addressOf, files } from '../files/files'

const save = async (place: string) =>
  download(await addressOf(place), place.split(/[?#]/)[0]!.split('/').pop()!)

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

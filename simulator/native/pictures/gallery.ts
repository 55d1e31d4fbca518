import type { Gallery } from '../../../src/native/pictures/gallery'
import { addressOf, files } from '../files/files'
import { addToGallery } from './addToGallery'

const save = async (place: string) =>
  addToGallery(await addressOf(place), place.split(/[?#]/)[0]!.split('/').pop()!)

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

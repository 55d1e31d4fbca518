import type { PhotoOptions, PhotoPicker, PickedPicture } from '../../../src/native/pictures/photoPicker'
import { chooseFile } from '../chooseFile'
import { permissions } from '../permissions'
import { jpegCopy } from './jpegCopy'

async function choose({ compressImageQuality }: PhotoOptions, capture?: string): Promise<PickedPicture> {
  const file = await chooseFile('image/*', capture)
  if (!file) return 'cancelled'
  const address = URL.createObjectURL(file)
  try {
    return await jpegCopy(address, compressImageQuality)
  } finally {
    URL.revokeObjectURL(address)
  }
}

export const photoPicker: PhotoPicker = {
  openCamera: async options =>
    (await permissions.request('camera')) === 'granted' ? choose(options, 'environment') : 'refused',
  openLibrary: options => choose(options),
}

import type { PhotoOptions, PhotoPicker, PickedPicture } from '../../src/native/photoPicker'
import { chooseFile } from './chooseFile'
import { jpegCopy } from './jpegCopy'
import { permissions } from './permissions'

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

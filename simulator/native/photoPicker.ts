import type { PhotoOptions, PhotoPicker, PickedPicture } from '../../src/native/photoPicker'
import { jpegCopy } from './jpegCopy'
import { permissions } from './permissions'

/** The browser's file dialog. On a real phone it offers the camera too, and opens it at once with `capture`. */
async function choose({ compressImageQuality }: PhotoOptions, capture?: string): Promise<PickedPicture> {
  const field = document.createElement('input')
  field.type = 'file'
  field.accept = 'image/*'
  if (capture) field.setAttribute('capture', capture)
  const file = await new Promise<File | undefined>(resolve => {
    field.onchange = () => resolve(field.files?.[0])
    field.oncancel = () => resolve(undefined)
    field.click()
  })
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

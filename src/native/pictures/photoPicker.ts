import { background } from '../../core/background'
import { filePath } from '../files/fileAddress'
import { files } from '../files/files'
import { permissions } from '../permissions'
import { jpegCopy, type PictureFile } from './jpegCopy'
import { type HandedPicture, systemPicker } from './systemPicker'

export interface PhotoOptions {
  /** From 0 to 1, of a JPEG. */
  compressImageQuality: number
  /** Whatever the camera or the library has, the result is a JPEG that tells nothing but the picture. */
  forceJpg: boolean
}

/** "cancelled": the user thought better of it. "refused": the app may not use the camera. */
export type PickedPicture = PictureFile | 'cancelled' | 'refused'

/** The system's own camera and photo library, one picture at a time. */
export interface PhotoPicker {
  openCamera(options: PhotoOptions): Promise<PickedPicture>
  openLibrary(options: PhotoOptions): Promise<PickedPicture>
}

async function pick(
  open: () => Promise<HandedPicture | undefined>,
  { compressImageQuality, forceJpg }: PhotoOptions,
): Promise<PickedPicture> {
  // A phone with little memory ends the app while somebody takes a photo. Who asks again gets that photo.
  const picture = (await systemPicker.takeWaiting()) ?? (await open())
  if (!picture) return 'cancelled'
  const { uri, width, height } = picture
  if (!forceJpg) return { path: filePath(uri), width, height }
  try {
    return await jpegCopy(uri, compressImageQuality)
  } finally {
    background(files.remove(uri), 'delete a copy of a picture')
  }
}

export const photoPicker: PhotoPicker = {
  async openCamera(options) {
    if ((await permissions.request('camera')) !== 'granted') return 'refused'
    return pick(systemPicker.openCamera, options)
  },
  // The library lets the user choose before the app sees anything: it needs no permission.
  openLibrary: options => pick(systemPicker.openLibrary, options),
}

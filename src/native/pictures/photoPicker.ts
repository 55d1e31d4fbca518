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
  /** A phone with little memory ends the app while somebody takes a photo: this is that photo. It is given once. */
  takeWaiting(options: PhotoOptions): Promise<PictureFile | undefined>
}

async function prepare(
  { uri, width, height }: HandedPicture,
  { compressImageQuality, forceJpg }: PhotoOptions,
): Promise<PictureFile> {
  if (!forceJpg) return { path: filePath(uri), width, height }
  try {
    return await jpegCopy(uri, compressImageQuality)
  } finally {
    background(files.remove(uri), 'delete a copy of a picture')
  }
}

async function takeWaiting(options: PhotoOptions) {
  const picture = await systemPicker.takeWaiting()
  return picture && prepare(picture, options)
}

async function pick(
  open: () => Promise<HandedPicture | undefined>,
  options: PhotoOptions,
): Promise<PickedPicture> {
  // Who asks again after such an end gets that photo.
  const waiting = await takeWaiting(options)
  if (waiting) return waiting
  const picture = await open()
  return picture ? prepare(picture, options) : 'cancelled'
}

export const photoPicker: PhotoPicker = {
  async openCamera(options) {
    if ((await permissions.request('camera')) !== 'granted') return 'refused'
    return pick(systemPicker.openCamera, options)
  },
  // The library lets the user choose before the app sees anything: it needs no permission.
  openLibrary: options => pick(systemPicker.openLibrary, options),
  takeWaiting,
}

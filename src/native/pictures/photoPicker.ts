import { background } from '../../core/background'
import { filePath } from '../files/fileAddress'
import { files } from '../files/files'
import { storage } from '../files/storage'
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

/**
 * The system's own camera and photo library, one picture at a time.
 *
 * @param purpose what the picture is for, 'chat' or 'avatar': a word of each caller's own
 */
export interface PhotoPicker {
  openCamera(purpose: string, options: PhotoOptions): Promise<PickedPicture>
  openLibrary(purpose: string, options: PhotoOptions): Promise<PickedPicture>
  /**
   * A phone with little memory ends the app while somebody takes a photo: this is that photo, if it was taken for this
   * purpose. It is given once.
   */
  takeWaiting(purpose: string, options: PhotoOptions): Promise<PictureFile | undefined>
}

/** Under which the phone keeps what the last picture was asked for: the app may have been ended since. */
const LAST_PURPOSE = 'last_picture_purpose'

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

const isFor = async (purpose: string) => (await storage.getItem(LAST_PURPOSE)) === purpose

async function takeWaiting(purpose: string, options: PhotoOptions) {
  // Whoever it is for may still ask.
  const picture = (await isFor(purpose)) && (await systemPicker.takeWaiting())
  return picture ? prepare(picture, options) : undefined
}

async function pick(
  purpose: string,
  open: () => Promise<HandedPicture | undefined>,
  options: PhotoOptions,
): Promise<PickedPicture> {
  // Who asks again after such an end gets that photo.
  const waiting = await systemPicker.takeWaiting()
  if (waiting && (await isFor(purpose))) return prepare(waiting, options)
  if (waiting) background(files.remove(waiting.uri), 'delete a picture that was for something else')
  // A phone that can't store anything more still has photos.
  await storage.setItem(LAST_PURPOSE, purpose).catch(() => {})
  const picture = await open()
  return picture ? prepare(picture, options) : 'cancelled'
}

export const photoPicker: PhotoPicker = {
  async openCamera(purpose, options) {
    if ((await permissions.request('camera')) !== 'granted') return 'refused'
    return pick(purpose, systemPicker.openCamera, options)
  },
  // The library lets the user choose before the app sees anything: it needs no permission.
  openLibrary: (purpose, options) => pick(purpose, systemPicker.openLibrary, options),
  takeWaiting,
}

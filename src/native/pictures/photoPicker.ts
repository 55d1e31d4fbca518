import { background } from '../../core/background'
import { filePath } from '../files/fileAddress'
import { files } from '../files/files'
import { storage } from '../files/storage'
import { permissions } from '../permissions'
import { jpegCopy, type PictureFile } from './jpegCopy'
import { type HandedPicture, systemPicker } from './systemPicker'

export interface PhotoOptions {
  /** JPEG quality, from 0 to 1. */
  compressImageQuality: number
  /** Converts the picture to a JPEG without metadata such as place and date. */
  forceJpg: boolean
}

/** "cancelled": the user closed the picker. "refused": the camera permission was denied. */
export type PickedPicture = PictureFile | 'cancelled' | 'refused'

/**
 * Picks one picture with the system's camera or photo library.
 *
 * @param purpose the caller's own name for what the picture is for, such as 'chat' or 'avatar'
 */
export interface PhotoPicker {
  openCamera(purpose: string, options: PhotoOptions): Promise<PickedPicture>
  openLibrary(purpose: string, options: PhotoOptions): Promise<PickedPicture>
  /**
   * Returns the photo that was taken for this purpose while the system had killed the app for memory. Returns it once.
   */
  takeWaiting(purpose: string, options: PhotoOptions): Promise<PictureFile | undefined>
}

/** Storage key of the last `purpose`: after a restart it tells what a waiting picture is for. */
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
  // A picture for another purpose is left to its own caller.
  const picture = (await isFor(purpose)) && (await systemPicker.takeWaiting())
  return picture ? prepare(picture, options) : undefined
}

async function pick(
  purpose: string,
  open: () => Promise<HandedPicture | undefined>,
  options: PhotoOptions,
): Promise<PickedPicture> {
  // The app was killed while the picker was open: returns that picture instead of opening the picker again.
  const waiting = await systemPicker.takeWaiting()
  if (waiting && (await isFor(purpose))) return prepare(waiting, options)
  if (waiting) background(files.remove(waiting.uri), 'delete a picture that was for something else')
  // Storage may be full; picking works without the stored purpose.
  await storage.setItem(LAST_PURPOSE, purpose).catch(() => {})
  const picture = await open()
  return picture ? prepare(picture, options) : 'cancelled'
}

export const photoPicker: PhotoPicker = {
  async openCamera(purpose, options) {
    if ((await permissions.request('camera')) !== 'granted') return 'refused'
    return pick(purpose, systemPicker.openCamera, options)
  },
  // No permission: the system's picker hands over nothing but the chosen picture.
  openLibrary: (purpose, options) => pick(purpose, systemPicker.openLibrary, options),
  takeWaiting,
}

import { background } from '../../core/background'
import { filePath } from '../files/fileAddress'
import { files } from '../files/files'
import { storage } from '../files/storage'
import { type Permission, permissions } from '../permissions'
import { isAndroid, systemVersion } from '../platform'
import { jpegCopy, type PictureFile } from './jpegCopy'
import { type HandedFile, systemPicker } from './systemPicker'

export interface PhotoOptions {
  /** JPEG quality, from 0 to 1. */
  compressImageQuality: number
  /** Converts the picture to a JPEG without metadata such as place and date. */
  forceJpg: boolean
}

/** "cancelled": the user closed the picker. "refused", "unstored": the camera, or storing its photo, wasn't allowed. */
export type PickedPicture = PictureFile | 'cancelled' | 'refused' | 'unstored'

/**
 * Picks one picture or video with the system's camera or photo library.
 *
 * @param purpose what it is for, with the number of the role or outfit that gets it, such as 'avatar' or 'outfit 17'
 */
export interface PhotoPicker {
  openCamera(purpose: string, options: PhotoOptions): Promise<PickedPicture>
  openLibrary(purpose: string, options: PhotoOptions): Promise<PickedPicture>
  /** Resolves with the address of a copy. Undefined if the user cancelled. */
  openVideos(purpose: string): Promise<string | undefined>
  /**
   * Returns the photo that was taken for this purpose while the system had killed the app for memory. Returns it once.
   */
  takeWaiting(purpose: string, options: PhotoOptions): Promise<PictureFile | undefined>
}

/** Storage key of the last source and purpose: after a restart they tell what a waiting picture is for. */
const LAST_PURPOSE = 'last_picture_purpose'

/** Android 9 and older open the camera only for apps that may also store photos. */
const FOR_CAMERA: Permission[] = isAndroid && systemVersion < 29 ? ['camera', 'savePhotos'] : ['camera']

type Open = () => Promise<HandedFile | undefined>

async function prepare(
  picture: HandedFile,
  { compressImageQuality, forceJpg }: PhotoOptions,
): Promise<PictureFile> {
  const { uri, width, height } = picture
  if (!forceJpg) return { path: filePath(uri), width, height }
  try {
    return await jpegCopy(picture, compressImageQuality)
  } finally {
    background(files.remove(uri), 'delete a copy of a picture')
  }
}

async function takeWaiting(purpose: string, options: PhotoOptions) {
  const last = await storage.getItem(LAST_PURPOSE)
  // A picture for another purpose is left to its own caller.
  const isTheirs = last === `camera ${purpose}` || last === `library ${purpose}`
  const picture = isTheirs && (await systemPicker.takeWaiting())
  return picture ? prepare(picture, options) : undefined
}

/** `purpose` contains the source, so that a waiting picture from the library isn't returned for the camera. */
async function pick(purpose: string, open: Open) {
  // The app was killed while the picker was open: returns that file instead of opening the picker again, because the
  // system may kill the app each time. Fails if the file was deleted when its user signed out.
  const waiting = await systemPicker.takeWaiting().catch(() => undefined)
  if (waiting && (await storage.getItem(LAST_PURPOSE)) === purpose) return waiting
  if (waiting) background(files.remove(waiting.uri), 'delete a picture that was for something else')
  // Storage may be full; picking works without the stored purpose.
  await storage.setItem(LAST_PURPOSE, purpose).catch(() => {})
  return open()
}

async function pickPhoto(purpose: string, open: Open, options: PhotoOptions): Promise<PickedPicture> {
  const picture = await pick(purpose, open)
  return picture ? prepare(picture, options) : 'cancelled'
}

export const photoPicker: PhotoPicker = {
  async openCamera(purpose, options) {
    for (const permission of FOR_CAMERA)
      if ((await permissions.request(permission)) !== 'granted')
        return permission === 'camera' ? 'refused' : 'unstored'
    return pickPhoto(`camera ${purpose}`, systemPicker.openCamera, options)
  },
  // No permission: the system's picker hands over nothing but the chosen picture.
  openLibrary: (purpose, options) => pickPhoto(`library ${purpose}`, systemPicker.openLibrary, options),
  openVideos: async purpose => (await pick(`videos ${purpose}`, systemPicker.openVideos))?.uri,
  takeWaiting,
}

import { t } from '../../i18n/KeyedI18n'
import { files } from '../../native/files/files'
import type { PictureFile } from '../../native/pictures/jpegCopy'
import { type PhotoOptions, type PickedPicture, photoPicker } from '../../native/pictures/photoPicker'
import { openSettingAlert } from '../PermissionManager'
import { toast, toastError } from '../Toast'
import { UploadService } from '../uploads/UploadService'

export type PictureSource = 'camera' | 'album'

/** Full quality, in the original format. */
const WHOLE: PhotoOptions = { compressImageQuality: 1, forceJpg: false }
const LEAST_SIDE = 300
const MOST_BYTES = 10 * 1024 * 1024

/** Tells which permission was missing, if one was. */
export function explainRefusal(picked: PickedPicture) {
  if (picked === 'refused') openSettingAlert('该操作需要开启相机权限')
  if (picked === 'unstored') openSettingAlert('该操作需要开启相册权限')
}

/**
 * Lets the user take or choose a photo. Undefined if the user cancelled, or if the photo was too small or the
 * permission missing, which shows a message.
 */
export async function pickPicture(
  source: PictureSource,
  purpose: string,
  options: PhotoOptions = WHOLE,
  /** Minimum width and height in pixels, as required for generated pictures. */
  leastSide = LEAST_SIDE,
): Promise<PictureFile | undefined> {
  try {
    const picked = await (source === 'camera'
      ? photoPicker.openCamera(purpose, options)
      : photoPicker.openLibrary(purpose, options))
    explainRefusal(picked)
    return typeof picked === 'string' ? undefined : largeEnough(picked, leastSide)
  } catch (error) {
    toastError(error)
  }
}

function largeEnough(picture: PictureFile, leastSide: number): PictureFile | undefined {
  if (Math.min(picture.width, picture.height) >= leastSide) return picture
  toast(t('roleCreate.toast.resolution_low'))
}

/** Returns the photo that the user chose for this purpose just before the system killed the app, and forgets it. */
export async function waitingPicture(purpose: string, options = WHOLE): Promise<PictureFile | undefined> {
  const picture = await photoPicker.takeWaiting(purpose, options)
  return picture && largeEnough(picture, LEAST_SIDE)
}

/** Throws an error with a text for the user if the picture is too large. A file whose size can't be read passes. */
export async function checkSize(path: string) {
  const { size = 0 } = (await files.stat(path).catch(toastError)) ?? {}
  if (size > MOST_BYTES) throw new Error(t('roleCreate.toast.image_too_large'))
}

/** Uploads a picture and returns its storage key. Throws an error with a text for the user. */
export async function uploadPicture(path: string): Promise<string> {
  await checkSize(path)
  const key = await UploadService.storeFile(path)
  if (!key) throw new Error(t('roleCreate.toast.image_upload_failed'))
  return key
}

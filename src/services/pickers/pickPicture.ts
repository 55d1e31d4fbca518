import { t } from '../../i18n/KeyedI18n'
import { files } from '../../native/files/files'
import type { PictureFile } from '../../native/pictures/jpegCopy'
import { type PhotoOptions, photoPicker } from '../../native/pictures/photoPicker'
import { openSettingAlert } from '../PermissionManager'
import { toast, toastError } from '../Toast'
import { UploadService } from '../uploads/UploadService'

export type PictureSource = 'camera' | 'album'

/** As the camera took it. */
const WHOLE: PhotoOptions = { compressImageQuality: 1, forceJpg: false }
const LEAST_SIDE = 300
const MOST_BYTES = 10 * 1024 * 1024

const REFUSALS = { camera: '该操作需要开启相机权限', album: '该操作需要开启相册权限' }

/** A picture that a drawing can be made from. Nothing when the user thought better of it, or was told why not. */
export async function pickPicture(
  source: PictureSource,
  purpose: string,
  options: PhotoOptions = WHOLE,
  /** In pixels; a drawing needs some. */
  leastSide = LEAST_SIDE,
): Promise<PictureFile | undefined> {
  try {
    const picked = await (source === 'camera'
      ? photoPicker.openCamera(purpose, options)
      : photoPicker.openLibrary(purpose, options))
    if (picked === 'refused') openSettingAlert(REFUSALS[source])
    return typeof picked === 'string' ? undefined : largeEnough(picked, leastSide)
  } catch (error) {
    toastError(error)
  }
}

function largeEnough(picture: PictureFile, leastSide: number): PictureFile | undefined {
  if (Math.min(picture.width, picture.height) >= leastSide) return picture
  toast(t('roleCreate.toast.resolution_low'))
}

/** What somebody chose for this purpose while the phone ended the app. It is given once. */
export async function waitingPicture(purpose: string, options = WHOLE): Promise<PictureFile | undefined> {
  const picture = await photoPicker.takeWaiting(purpose, options)
  return picture && largeEnough(picture, LEAST_SIDE)
}

/** Throws what people are to be told of a picture that nobody takes. One whose size can't be read may still be taken. */
export async function checkSize(path: string) {
  const { size = 0 } = (await files.stat(path).catch(toastError)) ?? {}
  if (size > MOST_BYTES) throw new Error(t('roleCreate.toast.image_too_large'))
}

/** Puts a picture into the object storage and gives its key. Throws what people are to be told. */
export async function uploadPicture(path: string): Promise<string> {
  await checkSize(path)
  const key = await UploadService.storeFile(path)
  if (!key) throw new Error(t('roleCreate.toast.image_upload_failed'))
  return key
}

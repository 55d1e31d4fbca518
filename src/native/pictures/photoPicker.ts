import { type ImagePickerOptions, launchCameraAsync, launchImageLibraryAsync } from 'expo-image-picker'
import { filePath } from '../files/fileAddress'
import { permissions } from '../permissions'
import { jpegCopy, type PictureFile } from './jpegCopy'

export interface PhotoOptions {
  /** From 0 to 1. */
  compressImageQuality: number
  /** Whatever the camera or the library has, the result is a JPEG. */
  forceJpg: boolean
}

/** "cancelled": the user thought better of it. "refused": the app may not use the camera. */
export type PickedPicture = PictureFile | 'cancelled' | 'refused'

/** The system's own camera and photo library, one picture at a time. */
export interface PhotoPicker {
  openCamera(options: PhotoOptions): Promise<PickedPicture>
  openLibrary(options: PhotoOptions): Promise<PickedPicture>
}

const JPEG = 'image/jpeg'

async function pick(
  open: typeof launchCameraAsync,
  { compressImageQuality: quality, forceJpg }: PhotoOptions,
): Promise<PickedPicture> {
  const options: ImagePickerOptions = { mediaTypes: ['images'], quality }
  const { assets } = await open(options)
  const picture = assets?.[0]
  if (!picture) return 'cancelled'
  if (forceJpg && picture.mimeType !== JPEG) return jpegCopy(picture.uri, quality)
  return { path: filePath(picture.uri), width: picture.width, height: picture.height }
}

export const photoPicker: PhotoPicker = {
  async openCamera(options) {
    if ((await permissions.request('camera')) !== 'granted') return 'refused'
    return pick(launchCameraAsync, options)
  },
  // The library lets the user choose before the app sees anything: it needs no permission.
  openLibrary: options => pick(launchImageLibraryAsync, options),
}

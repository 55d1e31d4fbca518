import { cutPicture } from '../native/pictures/cutPicture'
import type { PictureFile } from '../native/pictures/jpegCopy'
import { type CropRequest, chooseCrop } from './PictureCropModal'

/** What the user chooses of a picture, as a file of its own. Photos stay small, drawings keep what is transparent in them. */
export async function cropPicture(request: CropRequest): Promise<PictureFile | undefined> {
  const frame = await chooseCrop(request)
  if (!frame) return
  const { path } = request.picture
  const isJpeg = /\.jpe?g$/i.test(path)
  return cutPicture(path, frame, { quality: isJpeg ? 0.7 : 1, isJpeg })
}

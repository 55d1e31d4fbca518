import { type CutOptions, cutPicture, type Rectangle } from '../native/pictures/cutPicture'
import type { PictureFile } from '../native/pictures/jpegCopy'
import { limited } from '../native/pictures/limited'
import { checkSize } from '../services/pickers/pickPicture'
import { type CropRequest, chooseCrop } from './PictureCropModal'

/** PNG and WebP are kept because of their transparency. Any other format becomes a JPEG, which is smaller. */
const formatOf = (path: string) =>
  (path.match(/\.(png|webp)$/i)?.[1]?.toLowerCase() ?? 'jpeg') as CutOptions['format']

/** Saves a part of a picture as a new file. Throws an error with a text for the user if the file is too large. */
export async function cutOut(picture: PictureFile, frame: Rectangle): Promise<PictureFile> {
  const format = formatOf(picture.path)
  const cut = await cutPicture(picture, frame, {
    quality: format === 'jpeg' ? 0.7 : 1,
    format,
    size: limited(frame),
  })
  await checkSize(cut.path)
  return cut
}

/**
 * Lets the user crop a picture, and returns the new file. The dialog stays open until the file is written, so that the
 * screen below can't be touched.
 */
export async function cropPicture(request: CropRequest): Promise<PictureFile | undefined> {
  let cut: PictureFile | undefined
  await chooseCrop({
    ...request,
    async work(frame) {
      cut = await cutOut(request.picture, frame)
      return undefined
    },
  })
  return cut
}

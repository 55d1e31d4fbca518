import { type CutOptions, cutPicture, type Rectangle } from '../native/pictures/cutPicture'
import type { PictureFile } from '../native/pictures/jpegCopy'
import { limited } from '../native/pictures/limited'
import { checkSize } from '../services/pickers/pickPicture'
import { type CropRequest, chooseCrop } from './PictureCropModal'

/** Drawings keep what is transparent in them. All else is a photo, whatever the phone calls it, and stays small. */
const formatOf = (path: string) =>
  (path.match(/\.(png|webp)$/i)?.[1]?.toLowerCase() ?? 'jpeg') as CutOptions['format']

/** A part of a picture as a file of its own. Throws what people are to be told when nobody would take it. */
export async function cutOut({ path }: PictureFile, frame: Rectangle): Promise<PictureFile> {
  const format = formatOf(path)
  const cut = await cutPicture(path, frame, {
    quality: format === 'jpeg' ? 0.7 : 1,
    format,
    size: limited(frame),
  })
  await checkSize(cut.path)
  return cut
}

/** What the user chooses of a picture. The dialog stays until that is cut out: nothing below can be touched meanwhile. */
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

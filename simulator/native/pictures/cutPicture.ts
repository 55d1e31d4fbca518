import type { CutOptions, Rectangle } from '../../../src/native/pictures/cutPicture'
import type { PictureFile } from '../../../src/native/pictures/jpegCopy'
import { files } from '../files/files'
import { uuid } from '../host/uuid'
import { decoded } from './decoded'

export async function cutPicture(
  { path }: PictureFile,
  { x, y, width, height }: Rectangle,
  { quality, format, size = { width, height } }: CutOptions,
): Promise<PictureFile> {
  const picture = await decoded(path)
  const canvas = new OffscreenCanvas(size.width, size.height)
  canvas.getContext('2d')!.drawImage(picture, x, y, width, height, 0, 0, size.width, size.height)
  // PNG instead of WebP, which Safari can't encode.
  const isPhoto = format === 'jpeg'
  const data = await canvas.convertToBlob({ type: isPhoto ? 'image/jpeg' : 'image/png', quality })
  const cut = `${files.caches}/ImageManipulator/${uuid()}.${isPhoto ? 'jpg' : 'png'}`
  await files.write(cut, new Uint8Array(await data.arrayBuffer()))
  return { path: cut, ...size }
}

import type { CutOptions, Rectangle } from '../../../src/native/pictures/cutPicture'
import type { PictureFile } from '../../../src/native/pictures/jpegCopy'
import { addressOf, files } from '../files/files'
import { uuid } from '../host/uuid'

export async function cutPicture(
  path: string,
  { x, y, width, height }: Rectangle,
  { quality, isJpeg, size = { width, height } }: CutOptions,
): Promise<PictureFile> {
  const picture = new Image()
  picture.src = await addressOf(path)
  await picture.decode()
  const canvas = new OffscreenCanvas(size.width, size.height)
  canvas.getContext('2d')!.drawImage(picture, x, y, width, height, 0, 0, size.width, size.height)
  const type = isJpeg ? 'image/jpeg' : 'image/png'
  const data = await canvas.convertToBlob({ type, quality })
  const cut = `${files.caches}/${uuid()}.${isJpeg ? 'jpg' : 'png'}`
  await files.write(cut, new Uint8Array(await data.arrayBuffer()))
  return { path: cut, ...size }
}

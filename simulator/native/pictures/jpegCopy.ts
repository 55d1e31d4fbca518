import type { PictureFile } from '../../../src/native/pictures/jpegCopy'
import { addressOf, files } from '../files/files'
import { uuid } from '../host/uuid'

export async function jpegCopy(uri: string, quality: number): Promise<PictureFile> {
  const picture = new Image()
  picture.src = await addressOf(uri)
  await picture.decode()
  const { naturalWidth: width, naturalHeight: height } = picture
  const canvas = new OffscreenCanvas(width, height)
  canvas.getContext('2d')!.drawImage(picture, 0, 0)
  const data = await canvas.convertToBlob({ type: 'image/jpeg', quality })
  const path = `${files.caches}/${uuid()}.jpg`
  await files.write(path, new Uint8Array(await data.arrayBuffer()))
  return { path, width, height }
}

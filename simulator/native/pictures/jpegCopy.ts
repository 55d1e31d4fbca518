import type { PictureFile } from '../../../src/native/pictures/jpegCopy'
import { limited } from '../../../src/native/pictures/limited'
import type { HandedFile } from '../../../src/native/pictures/systemPicker'
import { cutPicture } from './cutPicture'
import { decoded } from './decoded'

export async function jpegCopy({ uri }: HandedFile, quality: number): Promise<PictureFile> {
  const { naturalWidth: width, naturalHeight: height } = await decoded(uri)
  const size = limited({ width, height })
  const whole = { x: 0, y: 0, width, height }
  return cutPicture({ path: uri, width, height }, whole, { quality, format: 'jpeg', size })
}

import { ImageManipulator, SaveFormat } from 'expo-image-manipulator'
import { filePath } from '../files/fileAddress'
import { limited } from './limited'

export interface PictureFile {
  path: string
  /** In pixels. */
  width: number
  height: number
}

/**
 * Makes a file out of a picture, also out of one in the phone's library. It tells nothing but the picture: place and
 * date stay behind. Whoever asks for it deletes it.
 * @param quality from 0 to 1
 */
export async function jpegCopy(uri: string, quality: number): Promise<PictureFile> {
  let picture = await ImageManipulator.manipulate(uri).renderAsync()
  const size = limited(picture)
  if (size.width < picture.width)
    picture = await ImageManipulator.manipulate(picture).resize(size).renderAsync()
  const copy = await picture.saveAsync({ compress: quality, format: SaveFormat.JPEG })
  return { path: filePath(copy.uri), width: copy.width, height: copy.height }
}

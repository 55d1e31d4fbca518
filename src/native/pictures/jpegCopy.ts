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
 * Converts a picture, also one of the photo library, to a new JPEG file without metadata such as place and date. The
 * caller deletes the file.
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

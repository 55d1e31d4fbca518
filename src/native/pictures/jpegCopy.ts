import { ImageManipulator, SaveFormat } from 'expo-image-manipulator'
import { LONGEST_SIDE, limited } from './limited'
import { savedPicture } from './savedPicture'
import type { HandedFile } from './systemPicker'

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
export function jpegCopy(picture: HandedFile, quality: number): Promise<PictureFile> {
  const { width, height } = limited(picture)
  const longest = Math.max(LONGEST_SIDE, width, height)
  // Scaled down while it is decoded: the largest photos don't fit into memory.
  const work = ImageManipulator.manipulate(picture.uri, { maxWidth: longest, maxHeight: longest })
  return savedPicture(work, { compress: quality, format: SaveFormat.JPEG })
}

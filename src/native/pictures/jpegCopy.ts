import { ImageManipulator, SaveFormat } from 'expo-image-manipulator'
import { LONGEST_SIDE } from './limited'
import { savedPicture } from './savedPicture'

export interface PictureFile {
  path: string
  /** In pixels. */
  width: number
  height: number
}

/** Scales a picture down while it is decoded: the largest photos don't fit into memory. */
const BOUNDS = { maxWidth: LONGEST_SIDE, maxHeight: LONGEST_SIDE }

/**
 * Converts a picture, also one of the photo library, to a new JPEG file without metadata such as place and date. The
 * caller deletes the file.
 * @param quality from 0 to 1
 */
export const jpegCopy = (uri: string, quality: number): Promise<PictureFile> =>
  savedPicture(ImageManipulator.manipulate(uri, BOUNDS), { compress: quality, format: SaveFormat.JPEG })

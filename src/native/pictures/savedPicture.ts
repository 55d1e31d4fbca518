import type { ImageManipulator, SaveOptions } from 'expo-image-manipulator'
import { filePath } from '../files/fileAddress'
import type { PictureFile } from './jpegCopy'

/** Saves an edited picture as a new file. Frees its memory at once: the garbage collector may come too late. */
export async function savedPicture(
  work: ReturnType<typeof ImageManipulator.manipulate>,
  options: SaveOptions,
): Promise<PictureFile> {
  try {
    const picture = await work.renderAsync()
    try {
      const { uri, width, height } = await picture.saveAsync(options)
      return { path: filePath(uri), width, height }
    } finally {
      picture.release()
    }
  } finally {
    work.release()
  }
}

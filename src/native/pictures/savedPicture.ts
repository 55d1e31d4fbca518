import type { ImageManipulator, SaveOptions } from 'expo-image-manipulator'
import { filePath } from '../files/fileAddress'
import { files } from '../files/files'
import { hasFreeSpace, reportStorageFull, withStorageFullError } from '../files/StorageFullError'
import type { PictureFile } from './jpegCopy'

/** The last bytes of a JPEG and of a PNG. */
const ENDS = ['255,217', '96,130']

/** A WebP has no mark at its end: it begins with its length, which doesn't count the first eight bytes. */
async function isWhole(path: string) {
  if (ENDS.includes((await files.read(path, -2)).join())) return true
  const head = await files.read(path, 8)
  const length = head.length === 8 ? new DataView(head.buffer, head.byteOffset).getUint32(4, true) : 0
  return length + 8 === (await files.stat(path))?.size
}

/**
 * Saves an edited picture as a new file. Frees its memory at once: the garbage collector may come too late. On a full
 * phone it rejects, also where Android has saved a part without a word.
 */
export async function savedPicture(
  work: ReturnType<typeof ImageManipulator.manipulate>,
  options: SaveOptions,
): Promise<PictureFile> {
  try {
    const picture = await work.renderAsync()
    try {
      const { uri, width, height } = await withStorageFullError(() => picture.saveAsync(options))
      if (!hasFreeSpace() && !(await isWhole(uri))) {
        await files.remove(uri)
        throw reportStorageFull(new Error('The picture is cut'))
      }
      return { path: filePath(uri), width, height }
    } finally {
      picture.release()
    }
  } finally {
    work.release()
  }
}

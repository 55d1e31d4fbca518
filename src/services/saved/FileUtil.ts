import { files } from '../../native/files/files'
import { gallery } from '../../native/pictures/gallery'
import { toast, toastError } from '../Toast'

/** Saves images and videos from web pages and downloads. */
export const FileUtil = {
  /** Writes a Base64 image, with or without a "data:…," prefix, to a file, and resolves with its path. */
  async saveBase64Image(image: string): Promise<string> {
    const path = `${files.caches}/${Date.now()}.png`
    await files.writeBase64(path, image.slice(image.indexOf(',') + 1))
    return files.share(path)
  },
  /** Saves a video to the phone's gallery and shows the result as a toast. */
  async saveToPhotoLibrary(path: string): Promise<void> {
    try {
      await gallery.saveVideo(path)
      toast('保存成功')
    } catch (error) {
      toastError(error)
    }
  },
}

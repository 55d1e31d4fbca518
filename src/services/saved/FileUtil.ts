import { files } from '../../native/files/files'
import { gallery } from '../../native/pictures/gallery'
import { toast, toastError } from '../Toast'

/** What a web page or a download leaves on the phone. */
export const FileUtil = {
  /** Writes a picture that comes as text, with or without "data:…," in front, and resolves with its path. */
  async saveBase64Image(image: string): Promise<string> {
    const path = `${files.caches}/${Date.now()}.png`
    await files.writeBase64(path, image.slice(image.indexOf(',') + 1))
    return files.share(path)
  },
  /** Puts a video into the phone's gallery and tells how it went. */
  async saveToPhotoLibrary(path: string): Promise<void> {
    try {
      await gallery.saveVideo(path)
      toast('保存成功')
    } catch (error) {
      toastError(error)
    }
  },
}

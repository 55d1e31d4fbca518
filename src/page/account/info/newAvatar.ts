import { chooseCrop } from '../../../modals/PictureCropModal'
import { cutPicture } from '../../../native/pictures/cutPicture'
import type { PictureFile } from '../../../native/pictures/jpegCopy'
import { LoadingManager } from '../../../services/LoadingManager'
import { toast, toastError } from '../../../services/Toast'
import { UploadService } from '../../../services/uploads/UploadService'

/** Width and height in pixels. */
const SIDE = 400

/**
 * Lets the user crop the picture, uploads it and returns its storage key. Undefined if the user cancelled or
 * the upload failed, which shows a toast.
 */
export async function newAvatar(picture: PictureFile): Promise<string | undefined> {
  const round = await chooseCrop({ picture, shape: 'round' })
  if (!round) return
  const size = { width: SIDE, height: SIDE }
  const upload = async () => {
    const avatar = await cutPicture(picture, round, { quality: 0.9, format: 'jpeg', size })
    return UploadService.storeFile(avatar.path)
  }
  try {
    const key = await new LoadingManager().showWhile(upload)
    if (key) return key
    toast('头像更新失败')
  } catch (cause) {
    toastError(new Error('头像更新失败', { cause }))
  }
}

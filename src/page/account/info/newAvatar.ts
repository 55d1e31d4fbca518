import { LoadingManager } from '../../../components/LoadingManager'
import { chooseCrop } from '../../../modals/PictureCropModal'
import { cutPicture } from '../../../native/pictures/cutPicture'
import { type PictureSource, pickPicture } from '../../../services/pickers/pickPicture'
import { toast } from '../../../services/Toast'
import { UploadService } from '../../../services/uploads/UploadService'

/** Width and height in pixels. */
const SIDE = 400

/**
 * Lets the user choose and crop a picture, uploads it and returns its storage key. Undefined if the user cancelled or
 * the upload failed, which shows a toast.
 */
export async function newAvatar(source: PictureSource): Promise<string | undefined> {
  const picture = await pickPicture(source, 'avatar', undefined, 1)
  const round = picture && (await chooseCrop({ picture, shape: 'round' }))
  if (!round) return
  const size = { width: SIDE, height: SIDE }
  const upload = async () => {
    const avatar = await cutPicture(picture, round, { quality: 0.9, format: 'jpeg', size })
    return UploadService.storeFile(avatar.path)
  }
  const key = await new LoadingManager().covering(upload).catch(() => undefined)
  if (!key) toast('头像更新失败')
  return key
}

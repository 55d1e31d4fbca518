import { background } from '../../core/background'
import { createLog } from '../../core/log'
import { files } from '../../native/files/files'
import { gallery } from '../../native/pictures/gallery'
import { PermissionManager } from '../../services/PermissionManager'
import { toast } from '../../services/Toast'
import { LoadingManager } from '../LoadingManager'

const log = createLog('PhotoSaving')

const EXTENSION = /\.(jpe?g|png|gif|webp)/i

/** Puts a photo that was paid for into the phone's gallery: from its server, for the host may never have cached it. */
export class PhotoSaving {
  readonly #loading = new LoadingManager()
  #isBusy = false

  async save(address: string): Promise<void> {
    if (this.#isBusy) return
    this.#isBusy = true
    let file = `${files.caches}/chat_photo_${Date.now()}${address.match(EXTENSION)?.[0] ?? '.jpg'}`
    try {
      // The question needs the user's finger: nothing may cover it. A refusal has been explained.
      if (!(await PermissionManager.checkMediaSavePermission())) return
      await this.#loading.covering(async () => {
        await files.download(address, file)
        file = await files.share(file)
        await gallery.saveImage(file)
      })
      toast('保存成功')
    } catch (error) {
      log.warn('a photo was not saved', { error })
      toast('保存失败')
    } finally {
      this.#isBusy = false
      background(files.remove(file), 'delete a saved photo')
    }
  }

  /** Its screen has gone. */
  end = () => this.#loading.hide()
}

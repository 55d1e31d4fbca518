import { background } from '../../core/background'
import { files } from '../../native/files/files'
import { gallery } from '../../native/pictures/gallery'
import { LoadingManager } from '../../services/LoadingManager'
import { PermissionManager } from '../../services/PermissionManager'
import { toast, toastError } from '../../services/Toast'

const EXTENSION = /\.(jpe?g|png|gif|webp)/i

/** Saves an unlocked photo to the gallery. Downloads it, as the host's picture cache may not have it. */
export class PhotoSaving {
  readonly #loading = new LoadingManager()
  #isBusy = false

  async save(address: string): Promise<void> {
    if (this.#isBusy) return
    this.#isBusy = true
    let file = `${files.caches}/chat_photo_${Date.now()}${address.match(EXTENSION)?.[0] ?? '.jpg'}`
    try {
      // Before the loading overlay, which would cover the permission dialog. After a refusal `checkMediaSavePermission`
      // has shown its own dialog.
      if (!(await PermissionManager.checkMediaSavePermission())) return
      await this.#loading.showWhile(async () => {
        await files.download(address, file)
        file = await files.share(file)
        await gallery.saveImage(file)
      })
      toast('保存成功')
    } catch (cause) {
      toastError(new Error('保存失败', { cause }))
    } finally {
      this.#isBusy = false
      background(files.remove(file), 'delete a saved photo')
    }
  }

  end = () => this.#loading.hide()
}

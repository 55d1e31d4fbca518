import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../../../core/background'
import { localPhotos } from '../../../../native/localPhotos'
import { type PickedPicture, photoPicker } from '../../../../native/photoPicker'
import { CHAT_PHOTO_OPTIONS } from '../../../../services/chatPhotoMessage'
import { openSettingAlert } from '../../../../services/PermissionManager'
import { toastError } from '../../../../services/Toast'
import type { PickedPhoto } from '../../ChatScreenModel'

export type PhotoSource = 'camera' | 'album'

const REFUSALS = { camera: '该操作需要开启相机权限', album: '该操作需要开启相册权限' }

/** What this part may ask of the composer. */
interface PhotoPickHost {
  readonly panel: string | undefined
  upload(photo: PickedPhoto): Promise<void>
  write(): void
  focus(): void
}

/** The way to a photo for the next message: from the strip, the camera or the system's own album. */
export class PhotoPick {
  readonly #composer: PhotoPickHost
  /** The phone shows its photos in the composer; else the system's album opens at once. */
  readonly hasAlbum = localPhotos.isSupported
  /** The camera or the system's album is open. */
  isPicking = false
  #isOver = false

  constructor(composer: PhotoPickHost) {
    this.#composer = composer
    makeAutoObservable(this, { hasAlbum: false, start: false }, { autoBind: true })
  }

  start() {
    this.#isOver = false
    return () => {
      this.#isOver = true
    }
  }

  async pickPhoto(source: PhotoSource, restoreInputFocus = false): Promise<void> {
    if (this.isPicking) return
    this.isPicking = true
    const picked = await this.#open(source).catch((error: unknown) => {
      toastError(error)
      return 'cancelled' as const
    })
    runInAction(() => {
      this.isPicking = false
    })
    // Who has closed the composer meanwhile has thought better of it.
    if (this.#isOver) return
    if (picked === 'refused') openSettingAlert(REFUSALS[source])
    if (typeof picked === 'object') return this.choose(picked)
    if (restoreInputFocus) this.#composer.write()
    else if (!this.#composer.panel) this.#composer.focus()
  }

  async #open(source: PhotoSource): Promise<PickedPicture> {
    if (source === 'camera') return photoPicker.openCamera(CHAT_PHOTO_OPTIONS)
    const isAllowed = await localPhotos.ensureChatAlbumPermission(true)
    if (!isAllowed) return 'refused'
    return this.#isOver ? 'cancelled' : photoPicker.openLibrary(CHAT_PHOTO_OPTIONS)
  }

  /** The photo stands over the text, and the user goes on writing. */
  choose(photo: PickedPhoto) {
    background(this.#composer.upload(photo), 'prepare a photo')
    this.#composer.write()
  }
}

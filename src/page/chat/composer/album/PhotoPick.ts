import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../../../core/background'
import { SECOND } from '../../../../core/time'
import { localPhotos } from '../../../../native/pictures/localPhotos'
import { type PickedPicture, photoPicker } from '../../../../native/pictures/photoPicker'
import { CHAT_PHOTO_OPTIONS } from '../../../../services/chat/chatPhotoMessage'
import { openSettingAlert } from '../../../../services/PermissionManager'
import { toastError } from '../../../../services/Toast'
import type { PickedPhoto } from '../../turn/PhotoTurn'
import type { AppBreak } from '../AppBreak'

export type PhotoSource = 'camera' | 'album'

const OPENS_WITHIN = 3 * SECOND

/** What this part may ask of the composer. */
interface PhotoPickHost {
  readonly isOpen: boolean
  readonly panel: string | undefined
  readonly appBreak: Pick<AppBreak, 'during'>
  upload(photo: PickedPhoto): Promise<void>
  write(): void
}

/** The way to a photo for the next message: from the strip, the camera or the system's own album. */
export class PhotoPick {
  readonly #composer: PhotoPickHost
  /** The phone shows its photos in the composer; else the system's album opens at once. */
  readonly hasAlbum = localPhotos.isSupported
  /** The camera or the system's album is open. */
  isPicking = false
  #askedAt = 0

  constructor(composer: PhotoPickHost) {
    this.#composer = composer
    makeAutoObservable(this, { hasAlbum: false, isOpening: false }, { autoBind: true })
  }

  /**
   * Camera or album are about to cover the screen. Who can press a button later sees neither: iPhones close them for a
   * dialog, and never say so.
   */
  isOpening = () => this.isPicking && Date.now() < this.#askedAt + OPENS_WITHIN

  async pickPhoto(source: PhotoSource): Promise<void> {
    if (this.isOpening()) return
    this.#askedAt = Date.now()
    this.isPicking = true
    const picked = await this.#composer.appBreak
      .during(() => this.#open(source))
      .catch((error: unknown) => {
        toastError(error)
        return 'cancelled' as const
      })
    runInAction(() => {
      this.isPicking = false
    })
    if (picked === 'refused') openSettingAlert('该操作需要开启相机权限')
    if (typeof picked === 'object') this.choose(picked)
    else if (!this.hasAlbum || !this.#composer.panel) this.#composer.write()
  }

  async #open(source: PhotoSource): Promise<PickedPicture> {
    if (source === 'camera') return photoPicker.openCamera('chat', CHAT_PHOTO_OPTIONS)
    return this.#composer.isOpen ? photoPicker.openLibrary('chat', CHAT_PHOTO_OPTIONS) : 'cancelled'
  }

  /** The photo stands over the text, and the user goes on writing. */
  choose(photo: PickedPhoto) {
    background(this.#composer.upload(photo), 'prepare a photo')
    this.#composer.write()
  }
}

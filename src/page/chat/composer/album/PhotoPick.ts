import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../../../core/background'
import { SECOND } from '../../../../core/time'
import { localPhotos } from '../../../../native/pictures/localPhotos'
import { type PickedPicture, photoPicker } from '../../../../native/pictures/photoPicker'
import { CHAT_PHOTO_OPTIONS } from '../../../../services/chat/chatPhotoMessage'
import { explainRefusal } from '../../../../services/pickers/pickPicture'
import { toastError } from '../../../../services/Toast'
import type { PickedPhoto } from '../../turn/PhotoTurn'
import type { ChatInputBarVM } from '../ChatInputBarVM'

export type PhotoSource = 'camera' | 'album'

const OPENS_WITHIN = 3 * SECOND

/** Selects the photo for the next message: from the strip, the camera or the system's album. */
export class PhotoPick {
  readonly #bar: ChatInputBarVM
  /** Whether the composer can show the phone's photos; otherwise the system's album opens directly. */
  readonly hasAlbum = localPhotos.isSupported
  /** The camera or the system's album is open. */
  isPicking = false
  #askedAt = 0

  constructor(bar: ChatInputBarVM) {
    this.#bar = bar
    makeAutoObservable(this, { isOpening: false }, { autoBind: true })
  }

  /**
   * True for three seconds after camera or album were requested, to ignore further taps. Not longer: iOS closes them
   * for a dialog without calling back.
   */
  isOpening = () => this.isPicking && Date.now() < this.#askedAt + OPENS_WITHIN

  async pickPhoto(source: PhotoSource): Promise<void> {
    if (this.isOpening()) return
    this.#askedAt = Date.now()
    this.isPicking = true
    const picked = await this.#bar.chat.draftRecovery
      .persistWhile(() => this.#open(source))
      .catch((error: unknown) => {
        toastError(error)
        return 'cancelled' as const
      })
    runInAction(() => (this.isPicking = false))
    explainRefusal(picked)
    if (typeof picked === 'object') this.choose(picked)
    else if (!this.hasAlbum || !this.#bar.panel) this.#bar.write()
  }

  async #open(source: PhotoSource): Promise<PickedPicture> {
    if (source === 'camera') return photoPicker.openCamera('chat', CHAT_PHOTO_OPTIONS)
    return this.#bar.isOpen ? photoPicker.openLibrary('chat', CHAT_PHOTO_OPTIONS) : 'cancelled'
  }

  /** Attaches the photo to the draft, and returns to the keyboard. */
  choose(photo: PickedPhoto) {
    background(this.#bar.chat.photoTurn.uploadSelectedChatPhoto(photo), 'prepare a photo')
    this.#bar.write()
  }
}

import { makeAutoObservable, observableRef, runInAction, when } from 'mobx'
import { background } from '../../../core/background'
import { type Id, sameId } from '../../../core/ids'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { t } from '../../../i18n/KeyedI18n'
import { files } from '../../../native/files/files'
import { type ChatRound, fetchRounds } from '../../../services/chat/ChatRound'
import { MAX_PHOTO_TEXT, understandChatPhoto, uploadChatPhoto } from '../../../services/chat/chatPhotoMessage'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { toast, toastError } from '../../../services/Toast'
import type { HomeState } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import { checkChatToken } from './tokenExpiryCheck'

const log = createLog('PhotoTurn')

/**
 * The photo that goes with the next message: selected, uploaded, described by the server, and sent with or without
 * text.
 */
export class PhotoTurn {
  readonly #chat
  readonly #model: HomeState
  readonly #preparing = new LatestTask()
  readonly #sending = new LatestTask()
  selectedChatPhoto: PickedPhoto | null = null
  chatPhotoUploading = false
  chatPhotoFailed = false
  /** The upload of `selectedChatPhoto`; null until it can be sent. */
  uploadedChatPhoto: UploadedChatPhoto | null = null

  constructor(chat: Pick<ChatVM, 'model' | 'device' | 'funnel' | 'session' | 'socket'>) {
    this.#chat = chat
    this.#model = chat.model
    // By reference: uploads compare the selected photo with their own.
    makeAutoObservable(this, { selectedChatPhoto: observableRef }, { autoBind: true })
  }

  /** True if the upload belongs to the current role and user. */
  get isReady() {
    const photo = this.uploadedChatPhoto
    return (
      photo !== null &&
      sameId(photo.roleId, this.#model.currentRoleId) &&
      sameId(photo.userId, this.#chat.device.getUserId())
    )
  }

  /** The photo beside the input. */
  get draft(): DraftPhoto | undefined {
    const { selectedChatPhoto: selected, uploadedChatPhoto: uploaded } = this
    return selected ? { selected, uploaded } : undefined
  }

  async uploadSelectedChatPhoto(photo: PickedPhoto): Promise<void> {
    // Cancels a message that is about to be sent with the previous photo.
    this.#sending.cancel()
    const roleId = this.#model.currentRoleId
    const userId = this.#chat.device.getUserId() ?? ''
    this.selectedChatPhoto = photo
    this.uploadedChatPhoto = null
    this.chatPhotoFailed = false
    this.chatPhotoUploading = true
    const isTheirs = () => sameId(userId, this.#chat.device.getUserId())
    try {
      await this.#preparing.run(
        async (_signal, wait) => {
          if (!(await wait(checkChatToken()))) return null
          const stored = await wait(uploadChatPhoto(photo))
          // After a sign-out it takes a moment until the phone has its guest.
          await wait(when(() => Boolean(this.#chat.device.getUserId())))
          return { ...stored, roleId, userId, imageText: await understandChatPhoto(stored.key, userId) }
        },
        uploaded => {
          this.uploadedChatPhoto = uploaded
          this.#uploaded(uploaded !== null)
        },
        isTheirs,
      )
      const isLeft = this.selectedChatPhoto === photo && !this.#preparing.isRunning && !isTheirs()
      // While no role is active there is nothing to prepare the photo for: the next change of role does it.
      if (isLeft && this.#model.currentRoleId) await this.prepareAnew()
    } catch (error) {
      this.#uploaded(false)
      toastError(error)
    }
  }

  #uploaded(isReady: boolean) {
    runInAction(() => {
      this.chatPhotoUploading = false
      this.chatPhotoFailed = !isReady
    })
  }

  async retryChatPhoto(): Promise<void> {
    const { selectedChatPhoto, chatPhotoUploading } = this
    if (selectedChatPhoto && !chatPhotoUploading) await this.uploadSelectedChatPhoto(selectedChatPhoto)
  }

  /** Uploads the same photo again after a change of user or role. */
  async prepareAnew(): Promise<void> {
    const { selectedChatPhoto } = this
    if (selectedChatPhoto && !this.isReady) await this.uploadSelectedChatPhoto(selectedChatPhoto)
  }

  clearChatPhoto() {
    this.#preparing.cancel()
    this.#sending.cancel()
    this.selectedChatPhoto = null
    this.uploadedChatPhoto = null
    this.chatPhotoFailed = false
    this.chatPhotoUploading = false
  }

  /** Photo and text stay in the input unless `deliver` sends them. Resolves with true if it did. */
  async send(text: string, deliver: (text: string, photo: ReadyPhoto) => boolean): Promise<boolean> {
    if (text.length > MAX_PHOTO_TEXT) throw new Error('图文消息最多输入2000个字符')
    let isSent = false
    await this.#sending.run(
      async (_signal, wait) =>
        this.#chat.socket.isConnected && (await wait(this.#chat.session.interruptAndWait())),
      isHeard => {
        const { selectedChatPhoto: selected, uploadedChatPhoto: uploaded } = this
        isSent = isHeard && !!selected && !!uploaded && deliver(text, { selected, uploaded })
        if (isSent) return
        toast(t('chat.toast.msg_send_network_error'))
        // Online, but the server didn't begin a new session: not reported as a network error.
        if (isHeard || !this.#chat.socket.isConnected) this.#chat.funnel.sendFailed()
      },
    )
    return isSent
  }

  /** Puts a photo back beside the input, unless another one was selected meanwhile. */
  restorePhoto({ selected, uploaded }: DraftPhoto) {
    if (this.selectedChatPhoto) return
    this.selectedChatPhoto = selected
    this.uploadedChatPhoto = uploaded
    background(this.#checkRestored(), 'check the restored photo')
  }

  /** Photos of the phone's library have no path. The system may have deleted other files. */
  async #checkRestored() {
    const photo = this.selectedChatPhoto
    const isGone = photo?.path && !(await files.stat(photo.path))
    if (isGone && this.selectedChatPhoto === photo) this.clearChatPhoto()
    else if (this.#model.currentRoleId) await this.prepareAnew()
  }

  /**
   * Looks for a sent photo in the chat history, which names the files of photos: the server can't be asked about them by
   * id. Resolves with the photo's round; undefined if it isn't there, or if the history can't be loaded. Rejects if the
   * phone has no line, or lost it meanwhile.
   */
  async findRound({ uploaded: { key, roleId } }: ReadyPhoto): Promise<ChatRound | undefined> {
    // Who has signed in since has taken the guest's conversations along.
    const userId = this.#chat.device.getUserId()
    if (!userId) return
    try {
      const { rounds } = await fetchRounds({ userId, roleId, pageNum: 1, pageSize: 20 })
      return rounds.find(
        ({ inputMediaList: media }) => Array.isArray(media) && media.some(one => one?.key === key),
      )
    } catch (error) {
      log.warn('nobody knows whether the photo has arrived', { error })
      if (error instanceof NoAnswer && error.loss) throw error
    }
  }

  end() {
    this.clearChatPhoto()
  }
}

/** A picture from the album or the camera. */
export interface PickedPhoto {
  path?: string
  id?: string
  uri?: string
  width: number
  height: number
}

/** An uploaded photo, with the role and user it was prepared for. */
interface UploadedChatPhoto {
  key: string
  width: number
  height: number
  size: number
  /** The server's description of the picture. */
  imageText: string
  roleId: Id
  userId: Id
}

/** The photo on the phone, and its upload; null until it can be sent. */
export interface DraftPhoto {
  selected: PickedPhoto
  uploaded: UploadedChatPhoto | null
}

export interface ReadyPhoto extends DraftPhoto {
  uploaded: UploadedChatPhoto
}

import { makeAutoObservable, runInAction } from 'mobx'
import { Keyboard } from 'react-native'
import { background } from '../../../core/background'
import { type Id, sameId } from '../../../core/ids'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { HOUR, SECOND } from '../../../core/time'
import { UserCenter } from '../../../services/account/UserCenter'
import { type ChatPhoto, ChatPhotoService, normalizeChatPhoto } from '../../../services/chat/ChatPhotoService'
import type { HomeState } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'

const log = createLog('PhotoPill')

/** Milliseconds of the fade-out; then the pill is removed. */
const FADE = 420

/** A photo that the role offers, as shown in the pill. */
type PendingChatPhoto = ChatPhoto & { fadingOut?: boolean }

/** The photo that the role offers: the pill beside its words, and the sheet that unlocks it. */
export class PhotoPill {
  readonly #chat
  readonly #model: HomeState
  readonly #asking = new LatestTask()
  readonly #fading = new Scope()
  /** The sheet was opened from this pill, which then disappears soon after the sheet is closed. */
  #wasOpened = false
  #hadComposer = false
  /** The last request for a photo, by user and phone: the server offers photos only to phones that have asked. */
  #known = { phone: '', since: 0 }
  /** A paid photo that the role offers. */
  pendingChatPhoto: PendingChatPhoto | null = null
  /** The photo whose sheet is open. */
  activeChatPhotoModal: ChatPhoto | null = null

  constructor(chat: Pick<ChatVM, 'model' | 'composer' | 'device'>) {
    this.#chat = chat
    this.#model = chat.model
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Asks whether the active role offers a photo. If that fails, the pill stays as it is. */
  async fetchPendingChatPhotoForCurrentRole(): Promise<void> {
    const { currentRoleId } = this.#model
    if (!currentRoleId || UserCenter.isNotLogin()) return
    const isSameUser = UserCenter.sameUserCheck()
    const phone = this.#phone
    ChatPhotoService.setActiveChatPhotoDeviceSn(this.#chat.device.toySn)
    try {
      await this.#asking.run(
        async () => {
          const photo = await ChatPhotoService.fetchPendingChatPhoto(currentRoleId)
          this.#known = { phone, since: Date.now() }
          return photo
        },
        photo => this.#offer(photo ?? null),
        () => sameId(this.#model.currentRoleId, currentRoleId) && isSameUser(),
      )
    } catch (error) {
      log.warn('no word on a photo', { error })
    }
  }

  /** Registers the phone for photos while the user only speaks; otherwise opening the composer does so. */
  async ensureChatPhotoCapabilityRegistered(): Promise<void> {
    const { phone, since } = this.#known
    if (phone !== this.#phone || Date.now() - since >= HOUR) await this.fetchPendingChatPhotoForCurrentRole()
  }

  /** The user may have unlocked the photo on another phone. */
  async renew(): Promise<void> {
    if (this.pendingChatPhoto && !this.#wasOpened) await this.fetchPendingChatPhotoForCurrentRole()
  }

  get #phone() {
    return `${UserCenter.userId()}:${this.#chat.device.toySn}`
  }

  /** Shows a photo that the server has pushed. */
  pushed(raw: Record<string, unknown>) {
    const photo = normalizeChatPhoto(raw)
    if (!photo || (photo.roleId && !sameId(photo.roleId, this.#model.currentRoleId))) return
    this.#asking.cancel()
    this.#offer(photo)
  }

  #offer(photo: PendingChatPhoto | null) {
    this.#fading.clear()
    this.#wasOpened = false
    this.pendingChatPhoto = photo
  }

  onPressChatPhotoPill() {
    const photo = this.pendingChatPhoto
    if (!photo) return
    this.#hadComposer = this.#chat.composer.showInputBar
    // Its answer would offer the photo as if it were new.
    this.#asking.cancel()
    this.#fading.clear()
    this.#wasOpened = true
    Keyboard.dismiss()
    this.#chat.composer.hideInputBar()
    this.pendingChatPhoto = { ...photo, fadingOut: false }
    this.activeChatPhotoModal = photo
    // A pushed photo may come before the app has ever asked for one. Unlocking sends the same serial number.
    ChatPhotoService.setActiveChatPhotoDeviceSn(this.#chat.device.toySn)
    background(ChatPhotoService.markChatPhotoViewed(photo.photoId), 'tell that the photo was seen')
  }

  closeChatPhotoModal() {
    const photo = this.activeChatPhotoModal
    this.activeChatPhotoModal = null
    if (this.#hadComposer) this.#chat.composer.showTextInput()
    this.#hadComposer = false
    if (photo && !photo.unlocked && this.#wasOpened && this.#isPending(photo.photoId))
      this.#fadeAfter(photo.pillDismissSeconds * SECOND)
  }

  #fadeAfter(delay: number) {
    this.#fading.clear()
    this.#fading.after(delay, () => {
      runInAction(() => {
        const photo = this.pendingChatPhoto
        if (photo) this.pendingChatPhoto = { ...photo, fadingOut: true }
      })
      this.#fading.after(FADE, this.dismissPendingChatPhoto)
    })
  }

  /** Called after a photo was unlocked in the sheet or in the history. */
  onChatPhotoUnlocked(photoId: Id, hdUrl = '') {
    const open = this.activeChatPhotoModal
    if (open && sameId(open.photoId, photoId)) this.activeChatPhotoModal = { ...open, unlocked: true, hdUrl }
    if (this.#isPending(photoId)) this.dismissPendingChatPhoto()
  }

  #isPending(photoId: Id) {
    return sameId(this.pendingChatPhoto?.photoId, photoId)
  }

  dismissPendingChatPhoto() {
    this.#asking.cancel()
    this.#offer(null)
  }

  /** Removes a photo that was opened but not bought. */
  composerClosed() {
    if (this.#wasOpened) this.dismissPendingChatPhoto()
  }

  /** The role or the user has changed. */
  reset() {
    this.dismissPendingChatPhoto()
    this.#hadComposer = false
    this.activeChatPhotoModal = null
    if (UserCenter.isNotLogin()) ChatPhotoService.setActiveChatPhotoDeviceSn('')
  }

  end() {
    this.reset()
  }
}

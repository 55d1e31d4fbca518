import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { sameId } from '../../core/ids'
import { FitStr } from '../../i18n/SourceTextI18n'
import { Router } from '../../navigation/Router'
import type { ScreenName } from '../../navigation/Screens'
import { type ChatPhoto, ChatPhotoService } from '../../services/chat/ChatPhotoService'
import { Checkout } from '../../services/diamonds/Checkout'
import { PAID_ITEMS } from '../../services/diamonds/paidItems'
import { toast } from '../../services/Toast'
import { reuseSignedUrls } from '../../services/values/signedUrls'
import { ScreenAlert } from '../dialogs/ScreenAlert'

interface PhotoUnlockingOptions {
  /** Screen to which the shop for diamonds returns. */
  screen: ScreenName
  onUnlocked(photoId: ChatPhoto['photoId'], hdUrl: string): void
  onClose(): void
}

/** Unlocks a photo for diamonds. */
export class PhotoUnlocking {
  readonly #options: PhotoUnlockingOptions
  readonly #checkout = new Checkout()
  readonly alert: ScreenAlert
  /** The photo as the server offered it at the last press, perhaps at another price. */
  offer?: ChatPhoto = undefined

  constructor(options: PhotoUnlockingOptions) {
    this.#options = options
    this.alert = new ScreenAlert(options.screen)
    makeAutoObservable(this, { offer: observableRef }, { autoBind: true })
  }

  get isBusy() {
    return this.#checkout.isBusy
  }

  async unlock(photo: ChatPhoto): Promise<void> {
    const { photoId, roleId } = photo
    let isSeen = false
    // Reports the photo even if the modal was closed meanwhile: it is paid for.
    const send = async () => {
      this.#options.onUnlocked(photoId, await ChatPhotoService.unlockChatPhoto(photoId))
      isSeen = true
    }
    const onRefused = () => toast('解锁失败，请稍后重试')
    const onInsufficientDiamonds = this.#offerDiamonds
    // The servers charge once, also if two phones order.
    const isPaid = await this.#checkout.purchase(PAID_ITEMS.photo(photoId), {
      price: () => (this.offer ?? photo).finalPriceDiamond,
      confirmPrice: async () => {
        // The server returns only the newest photo, and may know the role no more: others keep the price shown.
        const offer = roleId && (await ChatPhotoService.fetchPendingChatPhoto(roleId).catch(() => undefined))
        if (offer && sameId(offer.photoId, photoId))
          runInAction(() => (this.offer = reuseSignedUrls(offer, photo)))
        return true
      },
      send,
      onInsufficientDiamonds,
      onRefused,
    })
    // Paid, but the response with the picture's address was lost: asks for it again.
    if (isPaid && !isSeen) await send().catch(onRefused)
  }

  #offerDiamonds = () => {
    const { screen, onClose } = this.#options
    this.alert.promptDiamonds({
      title: FitStr('钻石余额不足'),
      message: FitStr('充值后即可立即解锁高清原图'),
      confirmText: FitStr('去充值'),
      cancelText: FitStr('取消'),
      onConfirm() {
        onClose()
        Router.gotoPage('MyDiamondPage', { fromPage: screen })
      },
    })
  }

  end() {
    this.#checkout.end()
    this.alert.hideAlert()
  }
}

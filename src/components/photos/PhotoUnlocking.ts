import { makeAutoObservable, runInAction } from 'mobx'
import { Latest } from '../../core/Latest'
import { FitStr } from '../../i18n/SourceTextI18n'
import { Router } from '../../navigation/Router'
import type { ScreenName } from '../../navigation/Screens'
import { type ChatPhoto, ChatPhotoService } from '../../services/chat/ChatPhotoService'
import { toast } from '../../services/Toast'
import { ScreenAlert } from '../dialogs/ScreenAlert'

interface PhotoUnlockingOptions {
  /** From here people go to buy diamonds, and come back. */
  screen: ScreenName
  onUnlocked(photoId: ChatPhoto['photoId'], hdUrl: string): void
  onClose(): void
}

/** Buys the photo that is looked at. */
export class PhotoUnlocking {
  readonly #options: PhotoUnlockingOptions
  readonly #paying = new Latest()
  readonly alert: ScreenAlert
  isBusy = false

  constructor(options: PhotoUnlockingOptions) {
    this.#options = options
    this.alert = new ScreenAlert(options.screen)
    makeAutoObservable(this, { alert: false }, { autoBind: true })
  }

  async unlock({ photoId }: ChatPhoto): Promise<void> {
    if (this.isBusy) return
    this.isBusy = true
    const asked = this.#paying.run(
      async () => {
        const answer = await ChatPhotoService.unlockChatPhoto(photoId)
        // It is paid for, whoever still looks at it.
        if (answer !== 'tooFewDiamonds') this.#options.onUnlocked(photoId, answer.hdUrl)
        return answer
      },
      answer => {
        this.isBusy = false
        if (answer === 'tooFewDiamonds') this.#offerDiamonds()
      },
    )
    await asked.catch(() => {
      runInAction(() => {
        this.isBusy = false
      })
      toast('解锁失败，请稍后重试')
    })
  }

  #offerDiamonds() {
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

  /** Another photo, or none. */
  leave() {
    this.#paying.cancel()
    this.isBusy = false
    this.alert.hideAlert()
  }
}

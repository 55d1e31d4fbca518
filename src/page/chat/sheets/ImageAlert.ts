import { makeAutoObservable } from 'mobx'
import { W } from '../../../look/LayoutScale'
import type { ChatScreenModel } from '../ChatScreenModel'

/** What this part may ask of the home store. */
interface ImageAlertHost {
  readonly model: ChatScreenModel
}

/** A picture that is looked at before anything else: a gift, or the greeting of a new badge. */
export class ImageAlert {
  readonly #model: ChatScreenModel

  constructor(chat: ImageAlertHost) {
    this.#model = chat.model
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** `size` is in design units. */
  show(url: string, size: { width: number; height: number }) {
    this.#model.imageAlertUrl = url
    this.#model.imageAlertWidth = W(size.width)
    this.#model.imageAlertHeight = W(size.height)
    this.#model.showImageAlert = true
  }

  onCloseImageAlert() {
    this.#model.showImageAlert = false
    this.#model.imageAlertUrl = ''
  }
}

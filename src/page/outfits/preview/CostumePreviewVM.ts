import { makeAutoObservable, runInAction } from 'mobx'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import type { Screens } from '../../../navigation/Screens'
import { priceIn } from '../../../services/CharacterOperateConfig'
import { Checkout, type Order } from '../../../services/diamonds/Checkout'
import { PAID_ITEMS, type PaidItem } from '../../../services/diamonds/paidItems'
import { orderDrawing } from '../../../services/outfits/drawings'
import { submitPictureOrThrow } from '../../../services/roles/submitPicture'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { toastError, toastLong } from '../../../services/Toast'
import { Enhancement } from './Enhancement'
import { locationOf, TryOn } from './TryOn'

/** Previews a picture of the role in a scene. The user accepts it, has it enhanced, or crops it again. */
export class CostumePreviewVM {
  readonly request: Screens['CostumePreviewPage']
  readonly alert = new ScreenAlert('CostumePreviewPage')
  readonly tryOn: TryOn
  readonly enhancement = new Enhancement(this)
  readonly #close: () => void
  backgroundImageUrl = ''
  /** The cut-out has loaded; until then the scene stays hidden. */
  isDrawn = false
  isSubmitting = false
  isOver = false
  /** The submitted picture, so that a retry doesn't submit it again. */
  #submitted?: { key: string; imageUrl: string }
  readonly #checkout = new Checkout()
  readonly #ordered = new Set<string>()

  constructor(request: Screens['CostumePreviewPage'], close: () => void) {
    this.request = request
    this.tryOn = new TryOn(request)
    this.#close = close
    makeAutoObservable(this, { request: false, isOver: false }, { autoBind: true })
  }

  get isReady() {
    return this.tryOn.status === 'success' && this.isDrawn
  }

  get hasFailed() {
    return this.tryOn.status === 'failed'
  }

  /** True if the figure can be moved: nothing covers it, and nothing is being submitted. */
  get mayMove() {
    const { isOpen, isPreparing } = this.enhancement
    return this.isReady && !this.isSubmitting && !this.alert.isShown && !isOpen && !isPreparing
  }

  get price(): number | undefined {
    const { prices, generateKey = '', diamondValue = 0 } = this.request
    return prices ? priceIn(prices.value, generateKey) : Number(diamondValue)
  }

  /** What skipping the preview costs. Undefined also for a picture that the outfit has already. */
  get skipPrice(): number | undefined {
    return this.request.localImagePath ? this.price : undefined
  }

  start() {
    background(this.#loadBackground(), 'load the scene')
    background(this.tryOn.start(), 'begin a preview')
    return () => {
      this.isOver = true
      this.enhancement.end()
      this.#checkout.end()
      background(this.tryOn.end(), 'cancel the preview')
    }
  }

  appeared() {
    this.tryOn.resume()
  }

  disappeared() {
    this.tryOn.pause()
  }

  async #loadBackground() {
    const key = 'clothingPreviewBackgroundImage'
    const configs = await RemoteConfigCache.requestConfigs([key], { allowEmpty: true, waitForNetwork: true })
    runInAction(() => (this.backgroundImageUrl = typeof configs[key] === 'string' ? configs[key].trim() : ''))
  }

  again() {
    this.isDrawn = false
    background(this.tryOn.start(), 'begin a preview')
  }

  onResultImageLoad() {
    this.isDrawn = true
  }

  /** Submits the uploaded picture to the server, once. */
  async submitPicture(key = this.tryOn.sourceKey) {
    if (this.#submitted) return
    if (!key) throw new Error(t('costumePreview.text.the_image_hasn_t_been'))
    const { characterNo } = this.request
    const { imageUrl } = await submitPictureOrThrow(
      key,
      { scene: 'user_upload', characterNo },
      'roleCreate.toast.image_upload_failed',
    )
    this.#submitted = { key, imageUrl: imageUrl || this.request.imageUrl }
  }

  get order() {
    const { characterNo, clothNo = '', clothingName = '', generateKey: key = '' } = this.request
    return { characterNo, clothNo, clothingName, key, diamondValue: this.price ?? 0 }
  }

  /** Resolves with true once the drawing is ordered. A retry after a later failure doesn't order it again. */
  async draw(paidItem: PaidItem, how: Omit<Order, 'price' | 'wasBoughtMeanwhile'>): Promise<boolean> {
    const { prices, wasBoughtMeanwhile, onOptimized: onUnanswered } = this.request
    const order = { price: () => this.price, prices, wasBoughtMeanwhile, onUnanswered, ...how }
    const key = JSON.stringify(paidItem)
    if (!this.#ordered.has(key) && !(await this.#checkout.purchase(paidItem, order))) return false
    this.#ordered.add(key)
    return true
  }

  /** @param isSeen sends the cut-out from the preview along, so that the drawing matches it */
  async #take(isSeen: boolean): Promise<boolean> {
    const { clothNo = '', imageUrl: picture, localImagePath, croppedImageSize, onUploaded } = this.request
    const { result, sourceKey } = this.tryOn
    const { originImageObjectKey, paddedImageObjectKey, transparentImageObjectKey } = result
    const picPath = localImagePath ? sourceKey : originImageObjectKey || sourceKey
    const isDrawn = await this.draw(PAID_ITEMS.pictureTriedOn(clothNo, picture), {
      prepare: () => this.submitPicture(picPath),
      send: () =>
        orderDrawing(this.order, 'dialogue', {
          createType: 1,
          picPath,
          ...locationOf(croppedImageSize),
          paddedImageObjectKey,
          originImageObjectKey: isSeen ? originImageObjectKey : sourceKey,
          transparentImageObjectKey: isSeen ? transparentImageObjectKey : '',
        }),
    })
    if (!isDrawn) return false
    // Called only after the order, because the server may refuse the picture.
    const { key: sourceImageUrl, imageUrl } = this.#submitted ?? { key: picPath, imageUrl: picture }
    onUploaded?.({ imageUrl, sourceImageUrl })
    return true
  }

  /** Runs one action at a time. */
  async submitting(work: () => Promise<unknown>, onFailure?: () => void) {
    if (this.isSubmitting || this.isOver) return
    this.isSubmitting = true
    try {
      await work()
    } catch (error) {
      if (this.isOver) return
      onFailure?.()
      toastError(error)
    } finally {
      runInAction(() => (this.isSubmitting = false))
    }
  }

  async onConfirm() {
    if (!this.isReady) return
    await this.submitting(async () => {
      if (await this.#take(true)) await this.finish()
    })
  }

  requestSkip() {
    if (this.isSubmitting) return
    const { skipPrice } = this
    this.alert.showAlert({
      title: FitStr('跳过预览'),
      message: t('costumePreview.text.if_the_chat_portrait_doesn'),
      onConfirm: () => background(this.skip(skipPrice), 'skip the preview'),
    })
  }

  /**
   * Accepts the picture without waiting for the preview, with the results that exist so far.
   *
   * @param price the `skipPrice` that was read; undefined if there was none
   */
  async skip(price: number | undefined) {
    await this.submitting(async () => {
      await this.tryOn.refreshResult()
      if (this.skipPrice !== price) return toastLong(t('common.text.price_arrived'))
      if (this.request.localImagePath && !(await this.#take(this.tryOn.isComplete))) this.tryOn.fail()
      else await this.finish()
    }, this.tryOn.fail)
  }

  /** Called by all ways to leave the screen. */
  requestBack() {
    if (this.isSubmitting || this.enhancement.isPreparing) return
    if (this.enhancement.isOpen) return this.enhancement.close()
    const { onRecrop } = this.request
    if (!onRecrop) return background(this.submitting(this.finish), 'leave the preview')
    this.alert.showAlert({
      title: FitStr('重新编辑'),
      message: t('costumePreview.text.return_to_the_crop_screen'),
      onConfirm: () =>
        background(
          this.submitting(() => this.finish(onRecrop)),
          'crop again',
        ),
    })
  }

  async finish(then?: () => void) {
    if (this.isOver) return
    await this.tryOn.cancel()
    if (this.isOver) return
    this.#close()
    then?.()
  }
}

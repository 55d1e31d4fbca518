import { makeAutoObservable, runInAction } from 'mobx'
import { t } from '../../../i18n/KeyedI18n'
import { fileAddress } from '../../../native/files/fileAddress'
import type { BaseModalHandle } from '../../../navigation/BaseModal'
import { UserCenter } from '../../../services/account/UserCenter'
import { PAID_ITEMS } from '../../../services/diamonds/paidItems'
import { LoadingManager } from '../../../services/LoadingManager'
import { orderDrawing } from '../../../services/outfits/drawings'
import { pickPicture, uploadPicture } from '../../../services/pickers/pickPicture'
import { submitPictureOrThrow } from '../../../services/roles/submitPicture'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { toast, toastError } from '../../../services/Toast'
import type { CostumePreviewVM } from './CostumePreviewVM'
import { locationOf } from './TryOn'

const PROMPT = 'clothingPreviewOptimizePrompt'

/** Orders an improved drawing, based on the previewed picture. */
export class Enhancement {
  readonly #preview: CostumePreviewVM
  readonly #loading = new LoadingManager()
  isOpen = false
  /** The sheet is loading, or a reference picture is being uploaded. */
  isPreparing = false
  /** What the sheet suggests. */
  prompt = ''
  /** Typed in its place, until it is ordered or the sheet is closed. */
  written?: string = undefined
  #endDraft = () => {}
  referenceUrl = ''
  #referenceKey = ''
  sheet: BaseModalHandle | null = null

  constructor(preview: CostumePreviewVM) {
    this.#preview = preview
    makeAutoObservable(this, { sheet: false }, { autoBind: true })
  }

  async #preparing(work: () => Promise<void>) {
    const { isSubmitting, isOver } = this.#preview
    if (this.isPreparing || isSubmitting || isOver) return
    const prepare = (isPreparing: boolean) => runInAction(() => (this.isPreparing = isPreparing))
    prepare(true)
    try {
      await work()
    } catch (error) {
      if (!this.#preview.isOver) toastError(error)
    } finally {
      prepare(false)
    }
  }

  async open() {
    const { tryOn, isReady, request } = this.#preview
    if (!isReady || this.isOpen) return
    if (!tryOn.sourceKey) return toast(t('costumePreview.toast.original_image_not_found_please'))
    await this.#preparing(async () => {
      const asked = RemoteConfigCache.requestConfigs([PROMPT], { allowEmpty: true })
      const configs = await this.#loading.showWhile(() => asked).catch(() => undefined)
      if (this.#preview.isOver) return
      // Brings back what was typed before the system ended the app. The sheet reads it when it opens.
      this.#endDraft = UserCenter.drafts.guard({
        name: () => `better drawing ${request.characterNo} ${request.clothNo}`,
        read: () => this.written,
        write: this.write,
      })
      runInAction(() => {
        this.prompt = typeof configs?.[PROMPT] === 'string' ? configs[PROMPT] : ''
        this.referenceUrl = tryOn.result.originImageUrl ?? ''
        this.#referenceKey = tryOn.result.originImageObjectKey ?? ''
        this.isOpen = true
      })
    })
  }

  write(words?: string) {
    this.written = words
  }

  async pickReference() {
    const { characterNo, clothNo } = this.#preview.request
    const options = { compressImageQuality: 0.7, forceJpg: true }
    // The sheet is blocked only afterwards: on iOS the album never answers if a dialog closes it.
    const picture = await pickPicture('album', `try-on ${clothNo}`, options)
    if (!picture) return
    await this.#preparing(async () => {
      const reference = { scene: 'reference_image', characterNo }
      const key = await this.#loading.showWhile(async () => {
        const uploaded = await uploadPicture(picture.path)
        await submitPictureOrThrow(uploaded, reference, 'roleCreate.toast.image_upload_failed')
        return uploaded
      })
      runInAction(() => {
        this.#referenceKey = key
        this.referenceUrl = fileAddress(picture.path)
      })
    })
  }

  deleteReference() {
    this.referenceUrl = ''
    this.#referenceKey = ''
  }

  close() {
    if (this.sheet) this.sheet.hide(this.closed)
    else this.closed()
  }

  closed() {
    this.isOpen = false
    this.write(undefined)
    this.#endDraft()
  }

  async generate(words: string) {
    if (!this.#referenceKey) return toast(t('costumePreview.toast.please_upload_a_reference_image'))
    const { request, order, alert, draw, submitPicture, finish, submitting } = this.#preview
    const wish = `${words.trim()} ${this.#referenceKey}`
    await submitting(async () => {
      const isDrawn = await draw(PAID_ITEMS.betterPicture(request.clothNo ?? '', request.imageUrl, wish), {
        prepare: async () => request.localImagePath && submitPicture(),
        send: () =>
          orderDrawing(order, 'dialogue', {
            createType: 0,
            userDefinePicPath: this.#referenceKey,
            prefixMode: true,
            garmentPrompt: words.trim(),
            ...locationOf(request.croppedImageSize),
          }),
        onInsufficientDiamonds: alert.promptDiamonds,
      })
      if (!isDrawn) return
      this.write(undefined)
      request.onOptimized?.()
      await finish()
    })
  }

  end() {
    this.#endDraft()
    this.#loading.hide()
  }
}

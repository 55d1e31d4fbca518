import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { showSaveError } from '../../../components/dialogs/LeaveGuard'
import { openAfter } from '../../../components/openAfter'
import { changeDetector } from '../../../core/changeDetector'
import { type TextKey, t } from '../../../i18n/KeyedI18n'
import { cropPicture } from '../../../modals/cropPicture'
import type { PictureFile } from '../../../native/pictures/jpegCopy'
import { Router } from '../../../navigation/Router'
import { PAID_ITEMS } from '../../../services/diamonds/paidItems'
import { isDrawn } from '../../../services/outfits/drawings'
import { uploadPicture } from '../../../services/pickers/pickPicture'
import { ApiClient } from '../../../services/requests/ApiClient'
import { Refusal } from '../../../services/requests/ApiResponse'
import { fetchList } from '../../../services/requests/fetchList'
import { DetailImageStatus } from '../../../services/roles/RoleCreateEnums'
import { submitPictureOrThrow } from '../../../services/roles/submitPicture'
import { toast, toastError, toastLoadError } from '../../../services/Toast'
import { reuseSignedUrls, withoutSignature } from '../../../services/values/signedUrls'
import { choosePicture } from './choosePicture'
import type { DetailImageType } from './Overlays'
import type { RoleCreateVM } from './RoleCreateVM'
import { clothFault } from './RoleOutfits'

/** The two pictures for the role's public page, generated from one of its outfits. */
interface RoleDetailImage {
  appImageUrl?: string
  appImageStatus?: DetailImageStatus
  avatarImageUrl?: string
  avatarImageStatus?: DetailImageStatus
}

const SHAPES = { portrait: { width: 9, height: 16 }, avatar: 'round' } as const

const isRunning = (status?: DetailImageStatus) =>
  status === DetailImageStatus.Pending || status === DetailImageStatus.Handling

export class DetailImages {
  readonly #editor: RoleCreateVM
  /** Undefined until the server has responded for the current outfit; empty if it has refused. */
  roleDetailImage?: RoleDetailImage = undefined
  /** Number of the outfit selected in the sheet, but not confirmed; empty for none. */
  markedClothNo = ''
  /** Prompts typed by the user; they replace the form's defaults. */
  writtenPrompts?: Partial<Record<DetailImageType, string>> = undefined
  /** Whether the picture was ordered anew since its price was shown. */
  #isNew = () => false

  constructor(editor: RoleCreateVM) {
    this.#editor = editor
    makeAutoObservable(
      this,
      { roleDetailImage: observableRef, writtenPrompts: observableRef },
      { autoBind: true },
    )
  }

  get clothNo(): string {
    return String(this.#editor.model.forms.expert.answers.clothNo ?? '')
  }

  get clothTitle(): string {
    const { outfits } = this.#editor
    const cloth = outfits.find(this.clothNo)
    return cloth ? outfits.nameOf(cloth) : ''
  }

  get prompts(): Record<DetailImageType, string> {
    const { portraitImagePromptDefaultValue: portrait = '', headImagePromptDefaultValue: avatar = '' } =
      this.#editor.model.form?.textConfig ?? {}
    return { portrait, avatar, ...this.writtenPrompts }
  }

  setPrompt(type: DetailImageType, text: string) {
    if (text !== this.prompts[type]) this.writePrompts({ [type]: text })
  }

  writePrompts(prompts: DetailImages['writtenPrompts']) {
    this.writtenPrompts = { ...this.writtenPrompts, ...prompts }
  }

  /** Chooses an outfit for the pictures, preferably one that already has some. */
  async initClotNo() {
    const { model, outfits } = this.#editor
    const before = this.clothNo
    const listed = await fetchList<{ clothNo: string }>('/api/character/queryCharacterClothImageList', {
      characterNo: model.characterNo,
    }).catch(() => [])
    const pictured = listed.map(({ clothNo }) => clothNo)
    const { clothNo } = this
    // Without the list, the chosen outfit would be taken for a deleted one.
    if (!outfits.isKnown) return this.pollPictures()
    if (!outfits.find(clothNo)) this.setDetailImageCloth(outfits.clothList[0]?.clothNo ?? '')
    else if (clothNo === before && pictured.length && !pictured.includes(clothNo))
      this.setDetailImageCloth(pictured[0]!)
    this.pollPictures()
  }

  setDetailImageCloth(clothNo: string) {
    if (clothNo !== this.clothNo) {
      this.roleDetailImage = undefined
      this.markedClothNo = ''
    }
    this.#editor.model.forms.expert.change({ clothNo })
  }

  markCloth(clothNo: string) {
    this.markedClothNo = clothNo
  }

  onConfirmClothSelection(clothNo: string) {
    this.#editor.overlays.close()
    this.setDetailImageCloth(clothNo)
    this.pollPictures()
  }

  /**
   * Polls until both pictures are generated.
   *
   * @param isWaiting shows a toast if the first request fails
   */
  pollPictures(isWaiting = true) {
    this.#editor.poller.poll('detail images', this.refreshPictures, true).catch(error => {
      // A server that refuses to tell must not keep the user from ordering pictures.
      if (error instanceof Refusal) runInAction(() => (this.roleDetailImage ??= {}))
      if (isWaiting) toastLoadError(error)
    })
  }

  /** Resolves with true once no picture is being generated. */
  async refreshPictures(signal?: AbortSignal): Promise<boolean> {
    const { clothNo } = this
    const { characterNo } = this.#editor.model
    if (!characterNo || !clothNo) return true
    const { data = {} } = await ApiClient.query<RoleDetailImage>(
      '/api/character/queryCharacterClothImage',
      { characterNo, clothNo },
      { signal },
    )
    runInAction(() => {
      const { appImageStatus, avatarImageStatus } = this.roleDetailImage ?? {}
      // A redrawn picture may get the same address, so that of an unfinished one isn't kept.
      const known = {
        ...this.roleDetailImage,
        ...(isRunning(appImageStatus) && { appImageUrl: undefined }),
        ...(isRunning(avatarImageStatus) && { avatarImageUrl: undefined }),
      }
      this.roleDetailImage = reuseSignedUrls(data, known)
    })
    return !isRunning(data.appImageStatus) && !isRunning(data.avatarImageStatus)
  }

  isDone(type: DetailImageType): boolean {
    const { appImageStatus, avatarImageStatus } = this.roleDetailImage ?? {}
    return (type === 'portrait' ? appImageStatus : avatarImageStatus) === DetailImageStatus.Success
  }

  /** Tells one picture from the next: its address, or true while it is being generated. */
  #state(type: DetailImageType) {
    const { appImageStatus, appImageUrl, avatarImageStatus, avatarImageUrl } = this.roleDetailImage ?? {}
    const [status, url] =
      type === 'portrait' ? [appImageStatus, appImageUrl] : [avatarImageStatus, avatarImageUrl]
    return isRunning(status) || withoutSignature(url)
  }

  /** Returns the operation and its price, which differs when a picture is generated again. */
  order(type: DetailImageType) {
    const { known, getOptionPrice } = this.#editor.prices
    const key = `${this.isDone(type) ? 'regenerate' : 'generate'}_${type}`
    return {
      visualImageType: type === 'portrait' ? 1 : 2,
      key,
      diamondValue: known(getOptionPrice(key)),
    }
  }

  price = (type: DetailImageType) => this.order(type).diamondValue

  async onRegenerateDetailImage(type: DetailImageType) {
    if (!this.clothNo) return toast(t('roleCreate.toast.need_outfit_first'))
    await openAfter(this.#editor.prices.ensureLoaded, () => this.#offer(type))
  }

  #offer(type: DetailImageType) {
    const { overlays } = this.#editor
    // Made now: a price that changes while the user chooses a picture hasn't been seen.
    const order = this.order(type)
    const diamonds = order.diamondValue
    this.#isNew = changeDetector(() => this.#state(type))
    overlays.show({
      kind: 'sheet',
      options: [
        {
          title: t('roleCreate.actionsheet.ai_generate'),
          diamonds,
          onPress: () => overlays.show({ kind: 'prompt', type }),
        },
        {
          title: t(`roleCreate.actionsheet.upload_${type}`),
          diamonds,
          onPress: () =>
            choosePicture(overlays, `role ${type} ${this.clothNo}`, picture =>
              this.#crop(type, picture, order).catch(toastError),
            ),
        },
        { title: t('common.title.cancel'), isApart: true },
      ],
    })
  }

  async #crop(type: DetailImageType, picture: PictureFile, order: ReturnType<DetailImages['order']>) {
    const { overlays, model } = this.#editor
    const cut = await cropPicture({ picture, shape: SHAPES[type] })
    if (!cut) return
    await overlays.showWhile(async () => {
      const filePath = await uploadPicture(cut.path)
      await submitPictureOrThrow(
        filePath,
        { scene: 'user_upload', characterNo: model.characterNo },
        'roleCreate.toast.detail_image_upload_failed_status',
      )
      await this.#request(type, { createType: 1, filePath }, cut.path, order)
    }, t('chat.album.btn.uploading'))
  }

  /** Resolves with true if the picture was ordered. */
  async #request(
    type: DetailImageType,
    how: object,
    wish: string,
    order = this.order(type),
  ): Promise<boolean> {
    const { clothNo } = this
    const { characterNo } = this.#editor.model
    const request = { characterNo, clothNo, ...order, ...how }
    const isOrdered = await this.#editor.prices.spend(PAID_ITEMS.rolePicture(type, clothNo, wish), {
      price: () => order.diamondValue,
      wasBoughtMeanwhile: async () => {
        await this.refreshPictures()
        return this.#isNew()
      },
      send: () => ApiClient.mutate('/api/character/generateCharacterDetailImage', request),
    })
    // Also after a lost response: the order may have been accepted. The toast about it mustn't be replaced by another.
    this.pollPictures(isOrdered)
    return isOrdered
  }

  async onConfirmGenerateDetailImage(type: DetailImageType) {
    const { overlays, outfits } = this.#editor
    const cloth = outfits.find(this.clothNo)
    const fault = cloth ? clothFault(cloth) : 'none'
    if (!cloth) return toast(t('roleCreate.toast.outfit_not_exist'))
    if (fault)
      return toast(
        t(
          (isDrawn(cloth)
            ? `roleCreate.toast.current_${fault}`
            : 'roleCreate.toast.outfit_generating') as TextKey,
        ),
      )
    if (!this.prompts[type]) return toast(t(`roleCreate.toast.${type}_prompt_required`))
    const { portrait: portraitImagePrompt, avatar: headImagePrompt } = this.prompts
    const how = { createType: 0, portraitImagePrompt, headImagePrompt }
    const isOrdered = await this.#request(type, how, this.prompts[type])
    // After a refusal the sheet stays open, with the typed prompt.
    if (isOrdered) overlays.close()
  }

  /** Why the role can't be previewed or published with these pictures; undefined if it can. */
  get fault(): string | undefined {
    if (this.clothNo && !this.roleDetailImage) return t('common.text.loading')
    const { appImageStatus, avatarImageStatus } = this.roleDetailImage ?? {}
    if (appImageStatus === undefined || avatarImageStatus === undefined)
      return t('roleCreate.toast.need_detail_first')
    for (const [type, status] of [
      ['portrait', appImageStatus],
      ['avatar', avatarImageStatus],
    ] as const) {
      if (isRunning(status)) return t(`roleCreate.toast.${type}_generating`)
      if (status !== DetailImageStatus.Success) return t(`roleCreate.toast.${type}_failed`)
    }
    return undefined
  }

  async onPreviewDetailPage() {
    const { fault, clothNo } = this
    if (fault) return toast(fault)
    const { alert, drafts, model } = this.#editor
    const save = () =>
      drafts.save().then(
        () => true,
        error => showSaveError(alert, error, this.onPreviewDetailPage, drafts.tellRefusal),
      )
    await openAfter(save, () =>
      Router.gotoPage('RoleDetailPage', { characterNo: model.characterNo, clothNo }),
    )
  }
}

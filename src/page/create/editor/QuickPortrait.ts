import { makeAutoObservable, runInAction } from 'mobx'
import { t } from '../../../i18n/KeyedI18n'
import { cutOut } from '../../../modals/cropPicture'
import { chooseCrop } from '../../../modals/PictureCropModal'
import { fileAddress } from '../../../native/files/fileAddress'
import type { Rectangle } from '../../../native/pictures/cutPicture'
import type { PictureFile } from '../../../native/pictures/jpegCopy'
import { uploadPicture, waitingPicture } from '../../../services/pickers/pickPicture'
import { untilReplicated } from '../../../services/RecentWrite'
import { ApiClient } from '../../../services/requests/ApiClient'
import { ImageUploadStatus } from '../../../services/roles/RoleCreateEnums'
import { fileName, refusalOf } from '../../../services/roles/submitPicture'
import { toastError } from '../../../services/Toast'
import { choosePicture } from './choosePicture'
import { findLostRole, recipientOf } from './newRole'
import type { Overlays } from './Overlays'
import { type QuickDraft, queryQuickDraft } from './quickDraft'
import type { RoleCreateModel } from './RoleCreateModel'

type Upload = Omit<QuickDraft, 'clothNo'> & { imageUrl?: string; fileUrl?: string; status?: number }

const part = (length: number, whole: number) => Math.round((10_000 * length) / whole) / 10_000

/** Returns the round crop as fractions of the portrait's size. */
export const locationOf = (round: Rectangle, { width, height }: PictureFile) => ({
  x: part(round.x, width),
  y: part(round.y, height),
  size: {
    targetW: part(round.width, width),
    targetH: part(round.height, height),
    originalW: width,
    originalH: height,
  },
})

/** The portrait that a role in quick mode is created from. */
export class QuickPortrait {
  readonly #model: RoleCreateModel
  readonly #overlays: Overlays
  /** Object key of the portrait. */
  quickDialogueClothingImage = ''
  quickDialogueClothingImageUrl = ''
  /** The outfit generated from the portrait; required for publishing. */
  quickClothNo = ''

  constructor(model: RoleCreateModel, overlays: Overlays) {
    this.#model = model
    this.#overlays = overlays
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get #purpose() {
    return `role quick portrait ${this.#model.characterNo}`
  }

  applyDraft({ characterNo, clothNo, ...picture }: QuickDraft) {
    this.#model.setCharacterNo(characterNo)
    this.quickDialogueClothingImage = picture.originDialogueClothingImage ?? ''
    this.quickDialogueClothingImageUrl = picture.originDialogueClothingImageUrl ?? ''
    this.quickClothNo = clothNo ?? ''
  }

  /**
   * Checks whether the outfit exists by now. Other answers stay as they are. Resolves with whether the server has the
   * current portrait.
   */
  async findOutfit(): Promise<boolean> {
    const { clothNo, originDialogueClothingImage } = await queryQuickDraft(this.#model.characterNo)
    runInAction(() => (this.quickClothNo = clothNo ?? ''))
    return originDialogueClothingImage === this.quickDialogueClothingImage
  }

  onQuickDialoguePortraitClick() {
    choosePicture(this.#overlays, this.#purpose, picture => this.crop(picture).catch(toastError))
  }

  /** Continues with the picture that the user chose just before the system ended the app. */
  async takeWaiting() {
    const picture = !this.quickDialogueClothingImageUrl && (await waitingPicture(this.#purpose))
    if (picture) await this.crop(picture).catch(toastError)
  }

  /** Crops the portrait, then asks for the part of it that round screens show. */
  async crop(picture: PictureFile) {
    let portrait = picture
    const round = await chooseCrop({
      picture,
      shape: 'free',
      tip: t('roleCreate.cropper.avatar_tip'),
      confirmText: t('roleCreate.btn.next'),
      work: async frame => {
        portrait = await cutOut(picture, frame)
        return { picture: portrait, shape: 'round', tip: t('roleCreate.cropper.portrait_tip') }
      },
    })
    if (round)
      await this.#overlays.showWhile(() => this.#upload(portrait, round), t('chat.album.btn.uploading'))
  }

  async #upload(portrait: PictureFile, round: Rectangle) {
    const filePath = await uploadPicture(portrait.path)
    await findLostRole(this.#model)
    const { data = {} } = await ApiClient.mutate<Upload>('/api/character/uploadQuickCharacterFile', {
      fileName: fileName(filePath),
      filePath,
      location: locationOf(round, portrait),
      ...(await recipientOf(this.#model)),
    })
    const { status = ImageUploadStatus.SUCCESS, originDialogueClothingImageUrl, imageUrl, fileUrl } = data
    const refusal = refusalOf(status, 'roleCreate.toast.image_upload_failed_status')
    if (refusal) throw refusal
    runInAction(() =>
      this.applyDraft({
        ...data,
        originDialogueClothingImageUrl:
          originDialogueClothingImageUrl || imageUrl || fileUrl || fileAddress(portrait.path),
      }),
    )
    // A server that is behind would refuse a new role, or bring the portrait back that was replaced.
    await untilReplicated(this.findOutfit)
  }
}

import { makeAutoObservable, runInAction } from 'mobx'
import { t } from '../../../i18n/KeyedI18n'
import type { PictureFile } from '../../../native/pictures/jpegCopy'
import { uploadPicture, waitingPicture } from '../../../services/pickers/pickPicture'
import { untilReplicated } from '../../../services/RecentWrite'
import { ApiClient } from '../../../services/requests/ApiClient'
import { verifyOnFailure } from '../../../services/requests/verifyOnFailure'
import { AppearanceImageType } from '../../../services/roles/RoleCreateEnums'
import { submitPictureOrThrow } from '../../../services/roles/submitPicture'
import { toastError } from '../../../services/Toast'
import { choosePicture } from './choosePicture'
import { findLostRole, recipientOf } from './newRole'
import type { Overlays } from './Overlays'
import type { RoleCreateModel } from './RoleCreateModel'
import { fullBodyOf, queryExpertDraft } from './RoleDrafts'
import type { RoleOutfits } from './RoleOutfits'

const JPEG = { compressImageQuality: 0.7, forceJpg: true }

/**
 * The picture that a role in expert mode is created from. Uploading it creates the role and its first outfit on the
 * server.
 */
export class FullBodyPicture {
  readonly #model: RoleCreateModel
  readonly #overlays: Overlays
  readonly #outfits: RoleOutfits

  constructor(model: RoleCreateModel, overlays: Overlays, outfits: RoleOutfits) {
    this.#model = model
    this.#overlays = overlays
    this.#outfits = outfits
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get #purpose() {
    return `role full body ${this.#model.characterNo}`
  }

  onFullBodyClick() {
    const { fullBodyImageUrl: url } = this.#model
    if (url) this.#overlays.show({ kind: 'picture', url })
    else this.choose()
  }

  choose() {
    choosePicture(this.#overlays, this.#purpose, this.#use, JPEG)
  }

  /** Continues with the picture that the user chose just before the system ended the app. */
  async takeWaiting() {
    const picture = !this.#model.fullBodyImageUrl && (await waitingPicture(this.#purpose, JPEG))
    if (picture) await this.#use(picture)
  }

  #use = (picture: PictureFile) =>
    this.#overlays.showWhile(() => this.upload(picture), t('chat.album.btn.uploading')).catch(toastError)

  async upload({ path }: PictureFile) {
    const filePath = await uploadPicture(path)
    await findLostRole(this.#model)
    const { imageUrl = '', characterNo } = await submitPictureOrThrow(
      filePath,
      {
        scene: 'appearance_refer_image',
        appearanceImageType: AppearanceImageType.FullBody,
        ...(await recipientOf(this.#model)),
      },
      'roleCreate.toast.fullbody_upload_failed',
    )
    runInAction(() => {
      this.#model.fullBodyImageUrl = imageUrl
      this.#model.setCharacterNo(characterNo)
      this.#model.hasExpertDraft = true
    })
    // Servers that are behind refuse a new role: "isn't here any more".
    await untilReplicated(async () => {
      await this.#outfits.load()
      return this.#outfits.clothList.length > 0
    })
  }

  async onDeleteImage() {
    const { characterNo } = this.#model
    const params = { characterNo, appearanceImageType: AppearanceImageType.FullBody }
    this.#overlays.close()
    try {
      await this.#overlays.showWhile(() =>
        verifyOnFailure(
          ApiClient.mutate('/api/character/deleteCharacterAppearanceImage', params),
          async () => !fullBodyOf(await queryExpertDraft(characterNo)),
        ),
      )
      runInAction(() => (this.#model.fullBodyImageUrl = ''))
    } catch (error) {
      toastError(error)
    }
  }
}

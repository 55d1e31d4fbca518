import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import type { Id } from '../../../core/ids'
import type { Screens } from '../../../navigation/Screens'
import { UserCenter } from '../../../services/account/UserCenter'
import { type CharacterDetail, fetchRoleSettings, roleIdOf } from '../../../services/roles/CharacterDetail'
import { toastUnlessLoaded } from '../../../services/Toast'
import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'
import { reuseSignedUrls } from '../../../services/values/signedUrls'
import { type LikingDegree, RoleSettingCache } from './RoleSettingCache'

/** The role as the home screen knows it. */
interface HomeRecord extends CharacterDetail {
  avatar?: string
  characterNo?: string
  likingDegree?: LikingDegree
}

/** The role whose settings are open. Shows what the home screen and the cache know until the server answers. */
export class OpenedRole {
  readonly #opened: Screens['RoleSettingNewPage']
  readonly #characterNo: string
  readonly #userId = UserCenter.userId()
  detail: HomeRecord
  isLoading = true
  /** The last request failed, and there is no older record: nothing is known of the outfits. */
  isFailed = false

  constructor(opened: Screens['RoleSettingNewPage']) {
    const atHome: HomeRecord = Object(opened.roleData)
    this.#opened = opened
    this.#characterNo = opened.characterNo || (atHome.characterNo ?? '')
    this.detail = { ...atHome, ...RoleSettingCache.getDetail(this.#userId, this.#characterNo) }
    makeAutoObservable(this, { detail: observableRef }, { autoBind: true })
  }

  get roleId(): Id {
    return roleIdOf(this.#opened, this.detail)
  }

  /** For links the role's id is only known once its record has loaded. */
  get isNamedByRecord() {
    return this.#opened.isByLink === true && !this.detail.roleId
  }

  get name() {
    return this.detail.name || this.detail.characterName
  }

  /** Loading for the first time, and there is neither a name nor a picture to show. */
  get isUnknown() {
    const { avatarImageUrl, avatar } = this.detail
    return this.isLoading && !this.isFailed && !(this.name || avatarImageUrl || avatar)
  }

  get outfits() {
    return this.detail.imageList ?? []
  }

  /** Can be repeated after a failure. */
  async load(createErrorHandler = toastUnlessLoaded): Promise<void> {
    this.isLoading = true
    try {
      if (this.#characterNo) this.#show(await this.#ask())
    } catch (error) {
      const isKnown = this.detail.imageList !== undefined
      createErrorHandler(isKnown)(error)
      runInAction(() => (this.isFailed = !isKnown))
    } finally {
      runInAction(() => (this.isLoading = false))
    }
  }

  async #ask(): Promise<CharacterDetail> {
    const detail = await fetchRoleSettings(this.#characterNo, {
      expressionShowSize: ImageUrlUtil.getCompressParams(220) || undefined,
      shareImageSize: ImageUrlUtil.getCompressParams(132) || undefined,
    })
    return reuseSignedUrls({ ...detail, imageList: detail.imageList ?? [] }, this.detail)
  }

  #show(detail: CharacterDetail) {
    RoleSettingCache.setDetail(this.#userId, this.#characterNo, detail)
    runInAction(() => {
      this.isFailed = false
      this.detail = { ...this.detail, ...detail }
    })
  }
}

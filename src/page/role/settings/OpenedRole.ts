import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import type { Id } from '../../../core/ids'
import { createLog } from '../../../core/log'
import type { Screens } from '../../../navigation/Screens'
import { UserCenter } from '../../../services/account/UserCenter'
import { type CharacterDetail, fetchRoleSettings, roleIdOf } from '../../../services/roles/CharacterDetail'
import { toastError } from '../../../services/Toast'
import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'
import { type LikingDegree, RoleSettingCache } from './RoleSettingCache'

const log = createLog('OpenedRole')

/** What the home screen tells of the role, until more is known. */
interface HomeRecord extends CharacterDetail {
  avatar?: string
  characterNo?: string
  likingDegree?: LikingDegree
}

/** Whose settings are open: as the home screen had the role, then as it was seen last, then as it is. */
export class OpenedRole {
  readonly #opened: Screens['RoleSettingNewPage']
  readonly #characterNo: string
  readonly #userId = UserCenter.userId()
  detail: HomeRecord
  isLoading = true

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

  /** Only the role's record may tell whose settings these are. */
  get isNamedByRecord() {
    return this.#opened.isByLink === true && !this.detail.roleId
  }

  get name() {
    return this.detail.name || this.detail.characterName
  }

  /** Nobody knows yet who this is. */
  get isUnknown() {
    const { avatarImageUrl, avatar } = this.detail
    return this.isLoading && !(this.name || avatarImageUrl || avatar)
  }

  get outfits() {
    return this.detail.imageList ?? []
  }

  async load(): Promise<void> {
    try {
      if (this.#characterNo) this.#show(await this.#ask())
    } catch (error) {
      if (this.detail.imageList) log.warn('no newer word', { error })
      else toastError(error)
    } finally {
      runInAction(() => {
        this.isLoading = false
      })
    }
  }

  async #ask(): Promise<CharacterDetail> {
    const detail = await fetchRoleSettings(this.#characterNo, {
      expressionShowSize: ImageUrlUtil.getCompressParams(220) || undefined,
      shareImageSize: ImageUrlUtil.getCompressParams(132) || undefined,
    })
    return { ...detail, imageList: detail.imageList ?? [] }
  }

  #show(detail: CharacterDetail) {
    RoleSettingCache.setDetail(this.#userId, this.#characterNo, detail)
    runInAction(() => {
      this.detail = { ...this.detail, ...detail }
    })
  }
}

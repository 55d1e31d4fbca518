import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import type { Id } from '../../../core/ids'
import { createLog } from '../../../core/log'
import type { Screens } from '../../../navigation/Screens'
import { UserCenter } from '../../../services/account/UserCenter'
import { type CharacterDetail, fetchRoleSettings } from '../../../services/roles/CharacterDetail'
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
  readonly #openedFor: Id
  readonly #characterNo: string
  readonly #userId = UserCenter.userId()
  detail: HomeRecord
  isLoading = true

  constructor({ roleId, characterNo, roleData }: Screens['RoleSettingNewPage']) {
    const opened: HomeRecord = Object(roleData)
    this.#openedFor = roleId
    this.#characterNo = characterNo || (opened.characterNo ?? '')
    this.detail = { ...opened, ...RoleSettingCache.getDetail(this.#userId, this.#characterNo) }
    makeAutoObservable(this, { detail: observableRef }, { autoBind: true })
  }

  /** What people do here concerns the role that they see. */
  get roleId(): Id {
    return this.detail.roleId ?? this.#openedFor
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

import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { openAfter } from '../../../components/openAfter'
import { MarketConfig } from '../../../config/MarketConfig'
import { background } from '../../../core/background'
import { sameId } from '../../../core/ids'
import { createLog } from '../../../core/log'
import { UserCenter } from '../../../services/account/UserCenter'
import { fetchActiveInviteCode } from '../../../services/campaigns/InviteCode'
import { type CharacterDetail, fetchCharacterDetail } from '../../../services/roles/CharacterDetail'
import { PrivateStatus } from '../../../services/roles/RoleCreateEnums'
import {
  loadRoleSharePoster,
  type RoleSharePoster,
  type ShareChannel,
  shareRole,
} from '../../../services/sharing/RoleShareService'
import { toast } from '../../../services/Toast'
import type { ChatVM } from '../ChatVM'

const log = createLog('RoleShareVM')

const isPrivate = (role?: { privateStatus?: number }) => Number(role?.privateStatus) === PrivateStatus.Private

/** The poster with which the user shares the current role; global market only. */
export class RoleShareVM {
  readonly #model
  readonly #details = new Map<string, CharacterDetail>()
  poster: RoleSharePoster | null = null

  constructor(chat: Pick<ChatVM, 'model'>) {
    this.#model = chat.model
    makeAutoObservable(this, { poster: observableRef }, { autoBind: true })
  }

  async open(): Promise<void> {
    const role = this.#model.currentRole
    const characterNo = role?.characterNo
    if (!MarketConfig.isGlobal || !characterNo || this.poster) return
    if (isPrivate(role)) return this.#refuse(characterNo)
    const isSameUser = UserCenter.sameUserCheck()
    const isWanted = () =>
      isSameUser() &&
      this.#model.currentRole?.characterNo === characterNo &&
      sameId(this.#model.currentRole.roleId, role.roleId)
    const ask = () =>
      Promise.all([
        this.#details.get(characterNo) ?? fetchCharacterDetail(characterNo),
        fetchActiveInviteCode(),
      ]).catch(error => {
        log.warn('no poster', { error })
        if (isWanted()) toast('分享失败，请重试')
      })
    await openAfter(ask, ([detail, invitation]) => {
      // The request layer has already shown what went wrong.
      if (!isWanted() || !detail) return
      if (isPrivate(detail) || isPrivate(this.#model.currentRole)) return this.#refuse(characterNo)
      if (!detail.shareUrl) return toast('分享失败，请重试')
      this.#details.set(characterNo, detail)
      this.#show(detail, invitation, isWanted)
    })
  }

  #show(
    detail: CharacterDetail,
    invitation: Parameters<typeof loadRoleSharePoster>[1],
    isWanted: () => boolean,
  ) {
    let isFirst = true
    const loaded = loadRoleSharePoster(detail, invitation, poster => {
      // Later calls bring a better text; they only count while the poster is still open.
      if (!isWanted() || (!isFirst && !this.poster)) return
      isFirst = false
      runInAction(() => (this.poster = poster))
    })
    background(loaded, 'find words for the poster')
  }

  /** Forgets the loaded details: they may be from before the role became private. */
  #refuse(characterNo: string) {
    this.#details.delete(characterNo)
    toast('私密角色暂不支持分享')
  }

  async share(channel: ShareChannel) {
    if (this.poster) await shareRole(channel, this.poster)
  }

  close() {
    this.poster = null
  }

  /** Called when the home screen is left. */
  reset() {
    this.close()
    this.#details.clear()
  }

  end() {
    this.reset()
  }
}

import { makeAutoObservable, observableRef, runInAction, when } from 'mobx'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import type { MediaItem } from '../../../components/media/MediaItem'
import { MarketConfig } from '../../../config/MarketConfig'
import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { sameId } from '../../../core/ids'
import { Scope } from '../../../core/Scope'
import type { Screens } from '../../../navigation/Screens'
import { keepLoaded } from '../../../services/keepLoaded'
import { LoadingManager } from '../../../services/LoadingManager'
import { ServerRecord } from '../../../services/lists/ServerRecord'
import { ApiClient } from '../../../services/requests/ApiClient'
import { dataOrToast } from '../../../services/requests/dataOrToast'
import { verifyOnFailure } from '../../../services/requests/verifyOnFailure'
import {
  type CharacterDetail,
  requireCharacterDetail,
  roleColor,
  roleIdOf,
} from '../../../services/roles/CharacterDetail'
import { toast, toastError, toastLoadError } from '../../../services/Toast'
import { renewExpired } from '../../../services/values/renewExpired'
import { RolePoster } from '../poster/RolePoster'
import { ChatStart } from './ChatStart'
import { OwnRole } from './OwnRole'
import { Unlocking } from './Unlocking'

/** What the parts of the page need from it. */
export interface RoleDetailHost {
  readonly characterNo: string
  readonly roleId: number | string
  readonly detailData: CharacterDetail
  readonly baseUnlockPrice: number
  readonly alert: ScreenAlert
  readonly loading: LoadingManager
  reqDetail(): Promise<void>
  leave(): void
}

interface Schedule {
  videoUrlList?: { videoUrl?: string; videoImage?: string; videoThumbnail?: string; roleName?: string }[]
  tipMessage?: string
}

const NO_COLOR = '#553B55'

/** State of a role's page. Unlocking, chat, sharing and the author's menu have classes of their own. */
export class RoleDetailNewVM implements RoleDetailHost {
  readonly characterNo: string
  readonly #opened: Screens['RoleDetailNewPage']
  readonly alert = new ScreenAlert('RoleDetailNewPage')
  readonly loading = new LoadingManager()
  readonly unlocking = new Unlocking(this)
  readonly chat = new ChatStart(this)
  readonly own = new OwnRole(this)
  readonly share = new RolePoster()
  readonly leave: () => void
  readonly record = new ServerRecord(
    async () => this.unlocking.withUnlocked(await requireCharacterDetail(this.characterNo, { app: 750 })),
    { isReasonShown: true, isQuiet: true },
  )
  /** Undefined until it has loaded. */
  schedule?: Schedule
  /** Index of the video in the open preview. */
  shownVideo?: number
  /** State of the voice sample. "off" restarts it from the beginning at the next press. */
  sample: 'off' | 'playing' | 'paused' = 'off'

  constructor(opened: Screens['RoleDetailNewPage'], leave: () => void) {
    this.characterNo = opened.characterNo
    this.#opened = opened
    this.leave = leave
    makeAutoObservable(this, { leave: false, schedule: observableRef }, { autoBind: true })
  }

  start(): () => void {
    const scope = new Scope()
    scope.own(this.loading.hide)
    scope.own(this.chat.end)
    scope.own(this.unlocking.end)
    scope.own(this.share.close)
    scope.own(this.record.end)
    scope.own(
      appEvents.on('ROLE_BIND_STATE_CHANGED', roleId => {
        if (sameId(roleId, this.roleId)) background(this.reqDetail(), 'load the role again')
      }),
    )
    scope.own(renewExpired(() => this.detailData, this.reqDetail))
    scope.own(renewExpired(() => this.schedule, this.#loadSchedule))
    // The poster carries the user's invite code: it closes when another user signs in.
    if (MarketConfig.isGlobal)
      for (const event of ['login_success', 'logout_success'] as const)
        scope.own(appEvents.on(event, this.share.close))
    scope.own(keepLoaded(this.reqDetail))
    background(this.share.findChannels(), 'look where the role can be shared')
    return scope.end
  }

  /** The user may come back from the diamond shop. */
  reappeared() {
    // The request needs the role's price.
    if (this.isLoaded) background(this.unlocking.reqUnlockMethods(), 'ask for the ways to pay')
  }

  /** Stops the voice sample: it would play on under other screens and block the microphone on iPhones. */
  disappeared() {
    this.onPlayEnd()
  }

  get roleId(): number | string {
    return roleIdOf(this.#opened, this.detailData)
  }

  /** Empty until the record has loaded. */
  get detailData(): CharacterDetail {
    return this.record.value ?? {}
  }

  get isLoaded() {
    return this.record.value !== undefined
  }

  get baseUnlockPrice() {
    return Number(this.detailData.pricing) || 0
  }

  get isFreeRole() {
    return this.detailData.pricing !== undefined && this.baseUnlockPrice === 0
  }

  get color() {
    return roleColor(this.detailData.imageStyle, NO_COLOR)
  }

  get videos(): MediaItem[] {
    const { videoUrlList = [], tipMessage = '' } = this.schedule ?? {}
    return videoUrlList.map(({ videoUrl, videoImage = '', videoThumbnail, roleName }) => ({
      supportType: 'video',
      uri: videoImage,
      uploadUri: videoUrl,
      thumbnailUri: videoThumbnail,
      momentText: tipMessage,
      roleName: roleName || this.detailData.name,
    }))
  }

  async reqDetail(): Promise<void> {
    // Both at once: the album would push the outfits down. A link's role is only known with the record.
    const album = this.schedule || this.#opened.isByLink ? undefined : this.#loadSchedule()
    await this.record.load()
    if (!this.isLoaded) return
    await Promise.all([this.unlocking.reqUnlockMethods(), album || this.schedule || this.#loadSchedule()])
  }

  async onPressLike() {
    const { characterNo, record } = this
    const { hasLike } = this.detailData
    const type = hasLike ? 2 : 1
    const request = ApiClient.mutate('/api/character/characterLike', { characterNo, type })
    const isDone = async () => (await record.revalidate()) && this.detailData.hasLike !== hasLike
    if (await dataOrToast(verifyOnFailure(request, isDone))) await this.reqDetail()
  }

  onSharePress() {
    if (MarketConfig.isGlobal && !this.detailData.shareUrl) return toast('分享失败，请重试')
    background(this.share.open(this.detailData), 'open the poster')
  }

  showVideo(index: number | undefined) {
    this.shownVideo = index
  }

  onPlay() {
    this.sample = this.sample === 'playing' ? 'paused' : 'playing'
  }

  onPlayEnd() {
    this.sample = 'off'
  }

  onPlayFailed() {
    this.sample = 'off'
    toastError('请求失败，请稍后重试')
  }

  #loadSchedule = async () => {
    const path = '/api/badge/roleScheduleLibrary/getScheduleVideo'
    const { roleId } = this
    try {
      const { data } = await ApiClient.query<Schedule>(path, { roleId })
      runInAction(() => (this.schedule = data ?? {}))
    } catch (error) {
      // Without a record the page itself says why.
      await when(() => !this.record.isLoading)
      if (this.isLoaded) toastLoadError(error)
    }
  }
}

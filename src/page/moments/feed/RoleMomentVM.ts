import { autorun, makeAutoObservable, observableRef } from 'mobx'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import type { MediaItem } from '../../../components/media/MediaItem'
import { invalidateCachedPreviewVideoFile } from '../../../components/segments/PreviewVideoCache'
import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { sameId } from '../../../core/ids'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import { Router } from '../../../navigation/Router'
import type { Screens } from '../../../navigation/Screens'
import { ownToySn } from '../../../services/devices/ownToySn'
import { keepLoaded } from '../../../services/keepLoaded'
import { LoadingManager } from '../../../services/LoadingManager'
import { MAX_REPLICATION_LAG, USUAL_REPLICATION_LAG } from '../../../services/RecentWrite'
import { ApiClient } from '../../../services/requests/ApiClient'
import { isRefusal } from '../../../services/requests/ApiResponse'
import { ResponseCode } from '../../../services/requests/ResponseCode'
import { remembered } from '../../../services/roles/remembered'
import { isPilot } from '../../../services/schedule/ScheduleConfig'
import { toast, toastError, toastUnlessLoaded } from '../../../services/Toast'
import { deleteMoment } from '../deleteMoment'
import { LivingMoments } from './LivingMoments'
import { isDrama, type Moment, mediaOf, onTimeline, previewMedia } from './Moment'
import { MomentLists } from './MomentLists'
import { MomentRedo } from './MomentRedo'
import { MomentUpgrade } from './MomentUpgrade'

const log = createLog('RoleMomentVM')

/** Affinity level from which the diary is unlocked. */
const DIARY_LEVEL = 10
/** Milliseconds between the toast with the reason and the closing of the screen. */
const READING = 500

interface Preview {
  curIndex: number
  from?: { x: number; y: number }
  /**
   * All pictures and films at opening, by position in their moment. The number of pages stays fixed while the viewer is
   * open.
   */
  pages: readonly { moment: Moment; place: number }[]
}

interface RoleInfo {
  roleId?: string | number
  likingDegree?: { currentLevel?: number }
  characterName?: string
  name?: string
}

/** Returns the role's name and affinity level, if it is one of the user's. */
const findRole = remembered(async (roleId: string, toySn: string) => {
  const { data } = await ApiClient.query<{ roleList?: RoleInfo[] }>('/api/user/index', { toySn })
  return data?.roleList?.find(role => String(role.roleId) === roleId)
})

/** A role's moments and diary, and all actions on them. */
export class RoleMomentVM {
  readonly roleId: string
  readonly #toySn?: string
  readonly #givenName?: string
  readonly #leave: () => void
  readonly #life = new Scope()
  readonly #loading = new LoadingManager()
  readonly #meeting = new LatestTask()
  #isMet = false
  readonly alert = new ScreenAlert('RoleMomentPage')
  readonly lists: MomentLists
  readonly living: LivingMoments
  readonly upgrade = new MomentUpgrade(this)
  readonly redo = new MomentRedo(this)
  /** As it was last known, until the server has answered. */
  role?: RoleInfo
  preview?: Preview
  /** Library id of the moment whose inner thought is shown. */
  thoughtOf?: string | number

  constructor({ roleId, toySn, roleName }: Partial<Screens['RoleMomentPage']>, leave: () => void) {
    this.#leave = leave
    this.roleId = roleId ? String(roleId) : ''
    this.#toySn = toySn
    this.#givenName = roleName
    this.lists = new MomentLists(this)
    this.living = new LivingMoments(this.roleId)
    this.role = findRole.last(this.roleId)
    makeAutoObservable(this, { preview: observableRef, role: observableRef }, { autoBind: true })
  }

  get roleName(): string {
    return this.#givenName || this.role?.characterName || this.role?.name || ''
  }

  get isDiaryLocked(): boolean {
    return (this.role?.likingDegree?.currentLevel ?? 0) < DIARY_LEVEL
  }

  /** The viewer's pages in their latest state. Where several pictures became one film, each of their pages shows it. */
  get medias(): MediaItem[] {
    const { pages = [] } = this.preview ?? {}
    return pages.map(({ moment, place }) => {
      const now = this.latest(moment) ?? moment
      const media = mediaOf(now)[place] ?? mediaOf(now).at(-1) ?? mediaOf(moment)[place]!
      return previewMedia(now, media, this.roleName)
    })
  }

  /** Serial number of the device whose moments are shown: the phone's own, unless the screen was opened with another. */
  deviceSn = async () => this.#toySn || ownToySn()

  start() {
    const scope = this.#life
    if (!this.roleId) return scope.end
    const loadBanner = () => background(this.#loadBanner(), 'load the banner')
    const changed = async () => {
      await this.#loadBanner()
      // The servers may have been behind what was just chosen or bought.
      for (const lag of [USUAL_REPLICATION_LAG, MAX_REPLICATION_LAG]) scope.after(lag, loadBanner)
    }
    scope.own(appEvents.on('MOMENT_SETTING_CHANGED', changed))
    scope.own(appEvents.on('DYNAMIC_LIFE_PROP_BUY_SUCCESS', changed))
    scope.own(appEvents.on('MOMENT_DELETED', this.#forget))
    const sort = () => background(this.lists.moments.reloadAll(), 'sort moments into other days')
    scope.own(appEvents.on('TIMEZONE_CHANGED', sort))
    scope.own(this.#meeting.cancel)
    scope.own(this.#loading.hide)
    scope.own(this.living.end)
    scope.own(this.upgrade.end)
    scope.own(this.redo.start())
    scope.own(this.lists.start())
    scope.own(autorun(this.#deleteOldFilms))
    // The settings begin with the answer. They ask themselves whether it still holds.
    const askForState = async () =>
      isPilot.last(this.roleId) ??
      isPilot(this.roleId).catch(error => log.info('no status page is known', { error }))
    scope.own(
      keepLoaded(() => Promise.all([this.#isMet || this.#meet(), this.#loadBanner(), askForState()]), {
        isOnce: true,
        isMissing: () => this.living.isMissing,
      }),
    )
    return scope.end
  }

  appeared() {
    if (!this.roleId) return
    this.lists.setVisible(true)
    this.redo.setVisible(true)
  }

  disappeared() {
    this.lists.setVisible(false)
    this.redo.setVisible(false)
  }

  showTab(tab: 'moment' | 'diary') {
    if (tab === 'diary' && this.isDiaryLocked) toast(t('roleMoment.toast.unlocked_at_level10'))
    else this.lists.showTab(tab)
  }

  openSettings() {
    Router.gotoPage('MomentSettingPage', { roleId: this.roleId })
  }

  /** Opens the viewer at one of a moment's pictures; a drama opens in its own player. */
  openMedia(moment: Moment, index: number, from?: Preview['from']) {
    if (isDrama(moment)) return this.#play(moment)
    const pages = this.lists.moments.rows.flatMap(other =>
      isDrama(other) ? [] : mediaOf(other).map((_media, place) => ({ moment: other, place })),
    )
    const curIndex = pages.findIndex(page => page.moment.id === moment.id && page.place === index)
    this.preview = { curIndex, from, pages }
  }

  closePreview() {
    this.preview = undefined
  }

  openFullScreen({ supportType, uri, uploadUri, videos, playStrategy }: MediaItem) {
    const isFilm = supportType === 'video'
    Router.gotoPage('MediaFullScreenPage', {
      mediaType: supportType,
      mediaUri: (isFilm && uploadUri) || uri,
      ...(isFilm && { coverUri: uri, videos, playStrategy }),
    })
  }

  readThought(id?: string | number) {
    this.thoughtOf = id
  }

  askToDelete(moment: Moment | undefined) {
    if (!moment?.libraryId) return
    this.alert.showAlert({
      title: t('home.list.menu.delete'),
      message: t('roleMoment.delete.message'),
      confirmText: t('home.list.menu.delete'),
      onConfirm: () => background(this.#delete(moment), 'delete a moment'),
    })
  }

  upgradeOrdered({ libraryId, currentLevel }: Moment) {
    this.lists.change(moment =>
      !isDrama(moment) && sameId(moment.libraryId, libraryId) && moment.currentLevel === currentLevel
        ? { ...moment, upgradeStatus: 'PROCESSING' }
        : moment,
    )
  }

  reread(libraryIds: readonly string[]) {
    return this.lists.reread(libraryIds)
  }

  /** Returns the latest version of a moment, which may have another `id` by now. */
  latest(moment: Moment) {
    const { rows } = this.lists.moments
    return (
      rows.find(({ id }) => id === moment.id) ?? rows.find(other => onTimeline(other) === onTimeline(moment))
    )
  }

  #play(moment: Moment) {
    const [media] = mediaOf(moment)
    const url = media?.videoUrl || media?.url
    if (!url) return
    const { libraryId } = moment
    Router.gotoPage('ShortDramaPlayerPage', {
      url,
      coverUri: media?.url,
      momentText: moment.moments,
      objectKeyCipher: media?.objectKeyCipher,
      roleName: this.roleName,
      deleteMomentParams: libraryId ? { roleId: this.roleId, libraryId, momentType: 2 } : undefined,
      isMomentGone: () => this.lists.isGone(moment),
    })
  }

  /** Deletes cached films that are older than their redo, which may have kept the address. */
  #deleteOldFilms = () => {
    for (const moment of this.lists.moments.rows) {
      const madeAt = this.redo.madeAnewAt(moment)
      if (madeAt)
        for (const { videoUrl = '' } of mediaOf(moment))
          background(invalidateCachedPreviewVideoFile(videoUrl, madeAt), 'delete an old film')
    }
  }

  async #delete(moment: Moment) {
    const { roleId } = this
    await this.#loading.attempt(async () => {
      const deleted = { roleId, libraryId: moment.libraryId!, momentType: isDrama(moment) ? 2 : 1 }
      await deleteMoment(deleted, () => this.lists.isGone(moment))
      this.closePreview()
    })
  }

  /** Removes a deleted moment from the lists. Dramas are told apart: they may share a library id with a moment. */
  #forget = ({ libraryId, momentType }: { libraryId: string | number; momentType: number }) => {
    this.lists.change(moment =>
      sameId(moment.libraryId, libraryId) && isDrama(moment) === (momentType === 2) ? undefined : moment,
    )
  }

  /** Loads the role's name and affinity level. */
  async #meet() {
    const asked = this.#meeting.run(
      async () => findRole(this.roleId, await this.deviceSn()),
      role => {
        this.#isMet = true
        this.role = role
      },
    )
    await asked.catch(error => log.info('the diary stays locked', { error }))
  }

  async #loadBanner() {
    const onError = toastUnlessLoaded(this.living.banner !== undefined)
    await this.living.load().catch(error => {
      if (!isRefusal(error, ResponseCode.ROLE_EXPIRED)) return onError(error)
      toastError(error)
      this.#life.after(READING, this.#leave)
    })
  }
}

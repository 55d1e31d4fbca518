import { makeAutoObservable } from 'mobx'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import type { MediaItem } from '../../../components/media/MediaItem'
import { MediaSharing } from '../../../components/media/MediaSharing'
import type { ShareAction } from '../../../components/media/ShareActionSheet'
import { keepLinkedVideoApart } from '../../../components/segments/PreviewVideoCache'
import { background } from '../../../core/background'
import { clamp } from '../../../core/clamp'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import type { VideoFacts } from '../../../native/media/LocalVideo'
import type { Screens } from '../../../navigation/Screens'
import { LoadingManager } from '../../../services/LoadingManager'
import { deleteMoment } from '../deleteMoment'

/** Longest pause between the taps of a double tap, in milliseconds. */
const DOUBLE_TAP = 260

interface PlayerHost {
  seek(time: number): void
  leave(): void
}

/** State of the short-drama player: playback, controls, sharing and deleting. */
export class ShortDramaPlayerVM {
  readonly #props: Screens['ShortDramaPlayerPage']
  readonly #host: PlayerHost
  readonly #life = new Scope()
  readonly #loading = new LoadingManager()
  readonly #sharing = new MediaSharing('shortDramaPlayer')
  #stopWaiting?: () => void
  private resumesAfterSeek = false
  readonly alert = new ScreenAlert('ShortDramaPlayerPage')
  paused = false
  /** Seconds, like all times in this class. */
  time = 0
  /** Unknown values are 0. */
  film: VideoFacts = { duration: 0, width: 0, height: 0 }
  state: 'loading' | 'ready' | 'failed'
  /** The seek bar is being dragged. */
  isSeeking = false
  areControlsShown = true
  /** The player's area is wider than high. */
  isLandscape = false
  isSheetOpen = false
  /** Key of the player view: each retry creates a new one. */
  attempt = 0

  constructor(props: Screens['ShortDramaPlayerPage'], host: PlayerHost) {
    this.#props = props
    this.#host = host
    this.state = this.url ? 'loading' : 'failed'
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get url() {
    return this.#props.url ?? ''
  }

  /** Whether the role is silent: a drag doesn't let it speak for a moment. */
  get hasSound() {
    return this.url !== '' && (!this.paused || (this.isSeeking && this.resumesAfterSeek))
  }

  get isWide() {
    return this.film.width > this.film.height
  }

  get actions(): ShareAction[] {
    const shares: ShareAction[] = ['wechatFriend', 'qqFriend', 'save', 'system']
    return this.#props.deleteMomentParams ? [...shares, 'delete'] : shares
  }

  start() {
    if (this.#props.isByLink) keepLinkedVideoApart(this.url)
    this.#life.own(this.#loading.hide)
    this.#life.own(this.#sharing.end)
    return this.#life.end
  }

  turned(isLandscape: boolean) {
    this.isLandscape = isLandscape
  }

  loaded(film: VideoFacts) {
    this.film = film
    this.state = 'ready'
  }

  progressed(time: number) {
    if (!this.isSeeking) this.time = clamp(time, 0, this.film.duration || Number.MAX_SAFE_INTEGER)
  }

  buffered(isBuffering: boolean) {
    if (this.state !== 'failed') this.state = isBuffering ? 'loading' : 'ready'
  }

  failed() {
    this.state = 'failed'
    // A film that counts as playing would keep the role silent.
    this.paused = true
    // The seek bar is gone, so a drag can't end.
    this.isSeeking = false
    // The tap area is gone now: hidden controls, and with them the back button, couldn't be shown again.
    this.areControlsShown = true
  }

  retry() {
    this.attempt++
    this.time = 0
    this.paused = false
    this.state = 'loading'
  }

  pause() {
    this.paused = true
    this.resumesAfterSeek = false
  }

  togglePlayback() {
    if (this.state === 'failed') return
    const { duration } = this.film
    if (duration > 0 && this.time >= duration) {
      this.time = 0
      this.#host.seek(0)
    }
    this.paused = !this.paused
  }

  /** A single tap toggles the controls, a double tap toggles playback. */
  tapped() {
    const wait = this.#stopWaiting
    if (wait) {
      this.#endWaiting()
      return this.togglePlayback()
    }
    this.#stopWaiting = this.#life.after(DOUBLE_TAP, () => {
      this.#stopWaiting = undefined
      this.toggleControls()
    })
  }

  toggleControls() {
    this.areControlsShown = !this.areControlsShown
  }

  beginSeeking() {
    this.resumesAfterSeek = !this.paused
    this.isSeeking = true
    this.paused = true
  }

  slide(time: number) {
    this.time = time
  }

  endSeeking(time: number) {
    this.time = time
    if (this.isSeeking && this.resumesAfterSeek) this.paused = false
    this.isSeeking = false
    this.#host.seek(time)
  }

  openSheet() {
    this.isSheetOpen = this.url !== '' && !this.#sharing.isBusy
  }

  closeSheet() {
    this.isSheetOpen = false
  }

  act(action: ShareAction) {
    this.closeSheet()
    if (action === 'delete') this.#askToDelete()
    else if (action !== 'redo') background(this.#sharing.share(action, this.#medium), 'share a drama')
  }

  #endWaiting() {
    this.#stopWaiting?.()
    this.#stopWaiting = undefined
  }

  get #medium(): MediaItem {
    const { coverUri = '', ...props } = this.#props
    return { ...props, supportType: 'video', uri: coverUri, uploadUri: this.url }
  }

  #askToDelete() {
    this.alert.showAlert({
      title: t('home.list.menu.delete'),
      message: t('shortDramaPlayer.text.delete_this_moment_it_can'),
      confirmText: t('home.list.menu.delete'),
      onConfirm: () => background(this.#delete(), 'delete a drama'),
    })
  }

  async #delete() {
    const { deleteMomentParams: deleted, isMomentGone = async () => false } = this.#props
    if (!deleted) return
    await this.#loading.attempt(async () => {
      await deleteMoment(deleted, isMomentGone)
      this.#host.leave()
    })
  }
}

import { makeAutoObservable, runInAction } from 'mobx'
import {
  fileToPlay,
  invalidateCachedPreviewVideoFile,
  keepLinkedVideoApart,
} from '../../components/segments/PreviewVideoCache'
import type { SegmentPlayStrategy, VideoSegment } from '../../components/segments/VideoSegment'
import { background } from '../../core/background'
import { LatestTask } from '../../core/LatestTask'
import { t } from '../../i18n/KeyedI18n'
import type { Screens } from '../../navigation/Screens'
import { onReconnect } from '../../services/onReconnect'
import { toastError, toastLoadError } from '../../services/Toast'

/** State of the full-screen page: the video's local file and the close button. */
export class MediaFullScreenVM {
  readonly #props: Screens['MediaFullScreenPage']
  readonly #loading = new LatestTask()
  /** Local path of the video; empty until downloaded. */
  localUri = ''
  hasFailed = false
  isCloseShown = true

  constructor(props: Screens['MediaFullScreenPage']) {
    this.#props = props
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get isVideo() {
    return this.#props.mediaType !== 'image'
  }

  get isLoading() {
    return this.isVideo && !this.localUri && !this.hasFailed
  }

  get segments() {
    const { videos, playStrategy } = this.#props
    return {
      videos: (this.isVideo ? videos : undefined) as VideoSegment[] | undefined,
      playStrategy: playStrategy as SegmentPlayStrategy | undefined,
    }
  }

  /** Downloads the video; returns a function that cancels. */
  start() {
    const { isByLink, mediaUri = '' } = this.#props
    if (isByLink) keepLinkedVideoApart(mediaUri)
    if (this.isVideo) void this.#load()
    const stop = onReconnect(() => this.hasFailed && void this.#load())
    return () => {
      stop()
      this.#loading.cancel()
    }
  }

  toggleClose() {
    this.isCloseShown = !this.isCloseShown
  }

  /** Handles a playback error of the video, or of the given segment. */
  unplayable(segment?: VideoSegment) {
    this.dropFile(segment)
    this.#fail(t('common.text.video_loading_failed'))
  }

  /** Deletes a damaged copy, so that the next request downloads it again. */
  dropFile(segment?: VideoSegment) {
    const address = segment?.url ?? this.#props.mediaUri ?? ''
    background(invalidateCachedPreviewVideoFile(address), 'delete a damaged video')
  }

  /** Leaves the cover in place of the video. */
  #fail(error: unknown, onError = toastError) {
    runInAction(() => {
      this.hasFailed = true
      this.localUri = ''
    })
    onError(error)
  }

  async #load() {
    runInAction(() => (this.hasFailed = false))
    try {
      await this.#loading.run(
        () => fileToPlay(this.#props.mediaUri ?? ''),
        path => {
          this.localUri = path
        },
      )
    } catch (error) {
      this.#fail(error, toastLoadError)
    }
  }
}

import { makeAutoObservable, runInAction } from 'mobx'
import {
  ensureCachedPreviewVideoFile,
  invalidateCachedPreviewVideoFile,
} from '../../components/segments/PreviewVideoCache'
import type { SegmentPlayStrategy, VideoSegment } from '../../components/segments/VideoSegment'
import { background } from '../../core/background'
import { Latest } from '../../core/Latest'
import { t } from '../../i18n/KeyedI18n'
import type { Screens } from '../../navigation/Screens'
import { toastError } from '../../services/Toast'

/** A picture or a video that has the whole screen, and whether the way back is shown. */
export class MediaFullScreenVM {
  readonly #props: Screens['MediaFullScreenPage']
  readonly #loading = new Latest()
  /** The video's file on the phone. */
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

  /** Fetches a video; returns what ends that. */
  start() {
    if (this.isVideo) void this.#load()
    return () => this.#loading.cancel()
  }

  toggleClose() {
    this.isCloseShown = !this.isCloseShown
  }

  /** What shows can't be played, the video itself or one of its segments. */
  unplayable(segment?: VideoSegment) {
    this.dropFile(segment)
    this.#fail(t('common.text.video_loading_failed'))
  }

  /** A damaged copy is fetched anew by whoever asks next. */
  dropFile(segment?: VideoSegment) {
    const address = segment?.url ?? this.#props.mediaUri ?? ''
    background(invalidateCachedPreviewVideoFile(address), 'delete a damaged video')
  }

  /** The cover stays. */
  #fail(error: unknown) {
    runInAction(() => {
      this.hasFailed = true
      this.localUri = ''
    })
    toastError(error)
  }

  async #load() {
    try {
      await this.#loading.run(
        () => ensureCachedPreviewVideoFile(this.#props.mediaUri ?? ''),
        path => {
          this.localUri = path
        },
      )
    } catch (error) {
      this.#fail(error)
    }
  }
}

import { makeAutoObservable } from 'mobx'
import {
  isMultiSegment,
  normalizeSegments,
  type SegmentPlayStrategy,
  segmentsKey,
  type VideoSegment,
} from '../../../components/segments/VideoSegment'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { reuseSignedUrls } from '../../../services/values/signedUrls'
import type { HomeState } from '../ChatScreenModel'
import type { CgDetail, Storyboard } from '../frames'
import { VIDEO } from './AssetLoader'
import type { Clips } from './Clips'
import type { PreparedCg } from './storyboardClips'

const log = createLog('CutScene')

const typeOf = ({ animType }: CgDetail) =>
  ['2', 'image', 'img'].includes(String(animType).toLowerCase()) ? 'image' : 'video'

const keyOf = (detail: CgDetail) => `${detail.animMD5}:${typeOf(detail)}`

/** Returns a storyboard's cut-scene: the first, if it has an address and an MD5. */
function detailOf(storyboard: Storyboard | null) {
  const detail = storyboard?.data?.cgDetails?.[0]
  return detail?.anim && detail.animMD5 ? detail : undefined
}

/** The picture or video over the role's clips: prepares its files, and decides when it may show. */
export class CutScene {
  readonly #model: HomeState
  readonly #clips: Clips
  readonly #resolving = new LatestTask()
  readonly #segmentMd5 = new Map<string, string>()
  readonly #segmentUrl = new Map<string, string>()
  /** Address of the file, or of a picture that couldn't be downloaded; empty without a cut-scene. */
  cgUrl = ''
  cgAssetKey = ''
  /** True in calm mode, when the cut-scene may show. */
  cgVisible = false
  cgAnimType: 'video' | 'image' = 'video'
  cgSegments: VideoSegment[] = []
  cgPlayStrategy: SegmentPlayStrategy | null = null

  constructor(model: HomeState, clips: Clips) {
    this.#model = model
    this.#clips = clips
    // The key is read only together with the cut-scene, so it needn't be observable.
    makeAutoObservable(this, { cgAssetKey: false }, { autoBind: true })
  }

  /** Loads a storyboard's cut-scene, and shows it if the storyboard is still the current one. */
  async resolveStoryboardCg(storyboard: Storyboard): Promise<void> {
    const detail = detailOf(storyboard)
    if (!detail || this.cgAssetKey !== keyOf(detail)) this.clearCgState()
    if (!detail) return
    const role = this.#model.currentRoleId
    await this.#resolving.run(
      () => this.prepare(storyboard),
      cg => {
        if (this.#model.storyboard === storyboard && this.#model.currentRoleId === role) this.show(cg)
      },
    )
  }

  /** Prepares the files without changing the screen. */
  async prepare(storyboard: Storyboard): Promise<PreparedCg | undefined> {
    const detail = detailOf(storyboard)
    if (!detail) return
    const { anim, animMD5, videos, playStrategy } = detail
    const type = typeOf(detail)
    const file = await this.#clips.assets.loadAssetToCache(anim, animMD5, {
      cacheExt: type === 'video' ? VIDEO : '',
    })
    // A picture can be shown from its remote address, a video can't.
    const url = file ?? (type === 'image' ? anim : undefined)
    if (!url) return
    const named = type === 'video' ? normalizeSegments(videos).filter(({ md5 }) => md5) : []
    const segments = named.length > 1 && isMultiSegment(named) ? named : []
    return {
      url,
      type,
      key: keyOf(detail),
      segments,
      playStrategy: segments.length ? (playStrategy ?? {}) : null,
    }
  }

  /** Replaces the cut-scene on screen. As an action it causes a single update. */
  show(cg: PreparedCg | undefined) {
    this.#resolving.cancel()
    if (!cg) return this.clearCgState()
    for (const { url, md5 } of cg.segments)
      if (md5) {
        this.#segmentMd5.set(url, md5)
        this.#segmentUrl.set(md5, url)
      }
    this.cgAssetKey = cg.key
    this.cgAnimType = cg.type
    // A running player would start over with a new list, even with the same contents.
    if (segmentsKey(this.cgSegments) !== segmentsKey(cg.segments)) this.cgSegments = cg.segments
    if (JSON.stringify(this.cgPlayStrategy) !== JSON.stringify(cg.playStrategy))
      this.cgPlayStrategy = cg.playStrategy
    this.cgUrl = reuseSignedUrls(cg.url, this.cgUrl)
    this.cgVisible = false
    if (this.#clips.isCalmMode) this.tryShowCgOverlay()
  }

  clearCgState() {
    this.#resolving.cancel()
    this.#segmentMd5.clear()
    this.#segmentUrl.clear()
    this.cgVisible = false
    this.cgUrl = ''
    this.cgAssetKey = ''
    this.cgAnimType = 'video'
    if (this.cgSegments.length) this.cgSegments = []
    this.cgPlayStrategy = null
  }

  tryShowCgOverlay() {
    log.info(this.cgUrl ? 'cut-scene may show' : 'there is no cut-scene to show')
    this.cgVisible = this.cgUrl !== ''
  }

  hideCgOverlay() {
    this.cgVisible = false
  }

  /** Returns a segment's local file for the player; empty if it can't be loaded. */
  async prepareCgSegment(url: string): Promise<string> {
    const md5 = this.#segmentMd5.get(url)
    if (!md5) return ''
    const newest = this.#segmentUrl.get(md5)
    const file = await this.#clips.assets.loadAssetToCache(newest, md5, { cacheExt: VIDEO })
    if (!file) this.#clips.notLoaded(newest)
    return file ?? ''
  }
}

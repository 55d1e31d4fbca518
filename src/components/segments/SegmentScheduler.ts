import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { SegmentPlaylist } from './SegmentPlaylist'
import type { SegmentPlayStrategy, VideoSegment } from './VideoSegment'

/** Returns the local file of a clip; undefined if it can't be loaded. */
export type PrepareSegment = (url: string) => Promise<string | undefined>

interface SchedulerOptions {
  videos: readonly VideoSegment[]
  playStrategy?: SegmentPlayStrategy | null
  /** Address of the clip that the player already shows. */
  firstUrl?: string
  prepare: PrepareSegment
  /** Tells the player to switch to this clip. */
  onSegment(next: { localPath: string; segment: VideoSegment }): void
  active?: boolean
  random?: () => number
}

type Preparation = { path?: string; hasFailed?: boolean }

/**
 * Switches a player to the next clip of a scene: at the end of the current one, and only once the next file is
 * downloaded. Until then the current clip repeats.
 */
export class SegmentScheduler {
  readonly #playlist: SegmentPlaylist
  readonly #prepare: PrepareSegment
  readonly #onSegment: SchedulerOptions['onSegment']
  readonly #prepared = new Map<string, Preparation>()
  readonly #life = new Scope()
  #stopTimer = () => {}
  #duration = 0
  /** The player was given a clip and hasn't loaded it yet. */
  #isSwitching = false
  #isActive: boolean

  constructor({ prepare, onSegment, active = true, ...list }: SchedulerOptions) {
    this.#playlist = new SegmentPlaylist(list)
    this.#prepare = prepare
    this.#onSegment = onSegment
    this.#isActive = active
    if (active) this.#prefetchNext()
  }

  /** Called when the player has loaded a clip; `seconds` is its length. */
  onLoaded = (seconds: number) => {
    this.#isSwitching = false
    this.#duration = seconds > 0 ? Math.round(seconds * SECOND) : 0
    this.#schedule()
  }

  /** While inactive (paused or hidden) the player isn't switched. */
  setActive = (isActive: boolean) => {
    this.#isActive = isActive
    if (isActive) this.#prefetchNext()
    this.#schedule()
  }

  /** Called when the given clip can't be played; the player goes on with the current one. */
  onDamaged = (segment: VideoSegment) => {
    this.#prepared.delete(segment.url)
    this.#isSwitching = false
    this.#schedule()
  }

  dispose = () => this.#life.end()

  #schedule() {
    this.#stopTimer()
    const isWaiting = this.#isActive && !this.#isSwitching && this.#duration > 0
    if (isWaiting && this.#playlist.next)
      this.#stopTimer = this.#life.after(this.#duration, this.#segmentEnded)
  }

  #segmentEnded = () => {
    const { next, current } = this.#playlist
    if (!next) return
    const preparation = this.#prepared.get(next.url)
    if (next === current) this.#playlist.advance()
    else if (preparation?.path) {
      this.#playlist.advance()
      this.#isSwitching = true
      this.#prefetchNext()
      return this.#onSegment({ localPath: preparation.path, segment: next })
    } else if (preparation?.hasFailed) this.#playlist.repickNext()
    this.#prefetchNext()
    this.#schedule()
  }

  #prefetchNext() {
    const url = this.#playlist.next?.url
    if (!url || this.#life.isEnded) return
    const known = this.#prepared.get(url)
    if (known && !known.hasFailed) return
    const preparation: Preparation = {}
    this.#prepared.set(url, preparation)
    // Starts asynchronously, so that `prepare` never runs inside the caller's own call.
    void Promise.resolve(url)
      .then(this.#prepare)
      .catch(() => undefined)
      .then(path => {
        preparation.path = path
        preparation.hasFailed = !path
      })
  }
}

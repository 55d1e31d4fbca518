import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { SegmentPlaylist } from './SegmentPlaylist'
import type { SegmentPlayStrategy, VideoSegment } from './VideoSegment'

/** Gives the local file of a clip; nothing when it can't be had. */
export type PrepareSegment = (url: string) => Promise<string | undefined>

interface SchedulerOptions {
  videos: readonly VideoSegment[]
  playStrategy?: SegmentPlayStrategy | null
  /** Address of the clip that the player shows already. */
  firstUrl?: string
  prepare: PrepareSegment
  /** The player turns to this clip now. */
  onSegment(next: { localPath: string; segment: VideoSegment }): void
  active?: boolean
  random?: () => number
}

type Preparation = { path?: string; hasFailed?: boolean }

/**
 * Says when a player turns to the next clip of a scene: at the end of a play-through, and only once the next file lies
 * on the phone. Until then the current clip repeats.
 */
export class SegmentScheduler {
  readonly #playlist: SegmentPlaylist
  readonly #prepare: PrepareSegment
  readonly #onSegment: SchedulerOptions['onSegment']
  readonly #prepared = new Map<string, Preparation>()
  readonly #life = new Scope()
  #stopTimer = () => {}
  #duration = 0
  /** A clip was handed over, and the player hasn't loaded it yet. */
  #isSwitching = false
  #isActive: boolean

  constructor({ prepare, onSegment, active = true, ...list }: SchedulerOptions) {
    this.#playlist = new SegmentPlaylist(list)
    this.#prepare = prepare
    this.#onSegment = onSegment
    this.#isActive = active
    if (active) this.#prefetchNext()
  }

  /** The player has loaded the clip that it shows from now on, of so many seconds. */
  onLoaded = (seconds: number) => {
    this.#isSwitching = false
    this.#duration = seconds > 0 ? Math.round(seconds * SECOND) : 0
    this.#schedule()
  }

  /** A player that is paused or hidden turns to nothing. */
  setActive = (isActive: boolean) => {
    this.#isActive = isActive
    if (isActive) this.#prefetchNext()
    this.#schedule()
  }

  /** The file that was handed over is damaged; the player stays with its clip. */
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
    // Never inside the caller's own step.
    Promise.resolve(url)
      .then(this.#prepare)
      .catch(() => undefined)
      .then(path => {
        preparation.path = path
        preparation.hasFailed = !path
      })
  }
}

import { withoutSignature } from '../../services/values/signedUrls'
import {
  isIdle,
  normalizeSegments,
  type SegmentPlayStrategy,
  type SegmentRole,
  type VideoSegment,
} from './VideoSegment'

/** Probability that a movement follows an idle clip, after only a few idle clips in a row. */
const DISTURB_BASE_PROBABILITY = 0.15
/** From this many idle clips in a row the probability grows by a step with each. */
const DISTURB_BOOST_AFTER_MISS_COUNT = 6
const DISTURB_PROBABILITY_STEP = 0.1
/** After this many idle clips in a row a movement is certain. */
const DISTURB_FORCE_MISS_COUNT = 10

function disturbProbability(missCount: number): number {
  if (missCount >= DISTURB_FORCE_MISS_COUNT) return 1
  const steps = Math.max(0, missCount - DISTURB_BOOST_AFTER_MISS_COUNT + 1)
  return Math.min(1, DISTURB_BASE_PROBABILITY + steps * DISTURB_PROBABILITY_STEP)
}

interface PlaylistOptions {
  videos?: readonly VideoSegment[] | null
  playStrategy?: SegmentPlayStrategy | null
  /** Address of the clip that plays first; by default the first idle clip. */
  firstUrl?: string
  random?: () => number
}

/** Picks the order of a scene's clips in an endless loop: mostly idle clips, now and then a movement. */
export class SegmentPlaylist {
  readonly #segments: Record<SegmentRole, VideoSegment[]>
  readonly #restsAfterMovement: boolean
  readonly #random: () => number
  /** Number of idle clips in a row. */
  #missCount = 0
  /** Addresses of the last two clips of each role, including the current one. */
  readonly #recent: Record<SegmentRole, string[]> = { idle: [], disturb: [] }
  current?: VideoSegment
  next?: VideoSegment

  constructor({ videos, playStrategy, firstUrl, random = Math.random }: PlaylistOptions) {
    const segments = normalizeSegments(videos)
    this.#segments = {
      idle: segments.filter(isIdle),
      disturb: segments.filter(segment => !isIdle(segment)),
    }
    this.#restsAfterMovement = playStrategy?.idleAfterDisturb !== false
    this.#random = random
    // The same clip may be signed differently in `firstUrl` and `videos`.
    const first = withoutSignature(firstUrl)
    this.next =
      segments.find(({ url }) => withoutSignature(url) === first) ?? segments.find(isIdle) ?? segments[0]
    this.advance()
  }

  /** Makes the next clip the current one and picks another to follow. */
  advance(): VideoSegment | undefined {
    if (!this.next) return
    this.current = this.next
    this.#markPlayed(this.current)
    this.repickNext()
    return this.current
  }

  /** Picks again after the next clip couldn't be loaded; may pick the same one. */
  repickNext() {
    this.next = this.#pickFrom(this.#pickRole())
  }

  #markPlayed(segment: VideoSegment) {
    const isRest = isIdle(segment)
    const recent = this.#recent[isRest ? 'idle' : 'disturb']
    recent.push(segment.url)
    if (recent.length > 2) recent.shift()
    this.#missCount = isRest ? this.#missCount + 1 : 0
  }

  #pickRole(): SegmentRole {
    const { idle, disturb } = this.#segments
    if (!idle.length) return 'disturb'
    if (!disturb.length) return 'idle'
    if (this.#restsAfterMovement && this.current && !isIdle(this.current)) return 'idle'
    return this.#random() < disturbProbability(this.#missCount) ? 'disturb' : 'idle'
  }

  /** Avoids recently played clips, if there are others. */
  #pickFrom(role: SegmentRole): VideoSegment | undefined {
    const candidates = this.#segments[role]
    const avoided = this.#recent[role].slice(candidates.length >= 4 ? -2 : -1)
    const fresh = candidates.filter(({ url }) => !avoided.includes(url))
    const left = fresh.length ? fresh : candidates
    return left[Math.floor(this.#random() * left.length)]
  }
}

import { withoutSignature } from '../../services/values/signedAnew'
import {
  isIdle,
  normalizeSegments,
  type SegmentPlayStrategy,
  type SegmentRole,
  type VideoSegment,
} from './VideoSegment'

/** How likely a movement breaks the rest, while the rest hasn't lasted long. */
const DISTURB_BASE_PROBABILITY = 0.15
/** From so many rests in a row on, a movement becomes likelier with each. */
const DISTURB_BOOST_AFTER_MISS_COUNT = 6
const DISTURB_PROBABILITY_STEP = 0.1
/** After so many it is certain. */
const DISTURB_FORCE_MISS_COUNT = 10

function disturbProbability(missCount: number): number {
  if (missCount >= DISTURB_FORCE_MISS_COUNT) return 1
  const steps = Math.max(0, missCount - DISTURB_BOOST_AFTER_MISS_COUNT + 1)
  return Math.min(1, DISTURB_BASE_PROBABILITY + steps * DISTURB_PROBABILITY_STEP)
}

interface PlaylistOptions {
  videos?: readonly VideoSegment[] | null
  playStrategy?: SegmentPlayStrategy | null
  /** Address of the clip that plays first; else it is the first rest. */
  firstUrl?: string
  random?: () => number
}

/** Strings the clips of one scene together to an endless loop: mostly rests, now and then a movement. */
export class SegmentPlaylist {
  readonly #segments: Record<SegmentRole, VideoSegment[]>
  readonly #restsAfterMovement: boolean
  readonly #random: () => number
  /** Rests in a row. */
  #missCount = 0
  /** The last two addresses of each class, the one that plays now included. */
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
    // One answer may sign the same address twice.
    const first = withoutSignature(firstUrl)
    this.next =
      segments.find(({ url }) => withoutSignature(url) === first) ?? segments.find(isIdle) ?? segments[0]
    this.advance()
  }

  /** The next segment plays now, and another one is chosen to follow. */
  advance(): VideoSegment | undefined {
    if (!this.next) return
    this.current = this.next
    this.#markPlayed(this.current)
    this.repickNext()
    return this.current
  }

  /** The chosen one can't be had: another choice, which may be the same. */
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

  /** Not what was played just now, if there is anything else. */
  #pickFrom(role: SegmentRole): VideoSegment | undefined {
    const candidates = this.#segments[role]
    const avoided = this.#recent[role].slice(candidates.length >= 4 ? -2 : -1)
    const fresh = candidates.filter(({ url }) => !avoided.includes(url))
    const left = fresh.length ? fresh : candidates
    return left[Math.floor(this.#random() * left.length)]
  }
}

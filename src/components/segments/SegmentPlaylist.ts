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

type Random = () => number

/** What has been played so far. */
interface PlayState {
  last?: VideoSegment
  /** Rests in a row. */
  missCount?: number
  /** The last two addresses of each class, the one that plays now included. */
  recent?: Partial<Record<SegmentRole, readonly string[]>>
}

function disturbProbability(missCount: number): number {
  if (missCount >= DISTURB_FORCE_MISS_COUNT) return 1
  const steps = Math.max(0, missCount - DISTURB_BOOST_AFTER_MISS_COUNT + 1)
  return Math.min(1, DISTURB_BASE_PROBABILITY + steps * DISTURB_PROBABILITY_STEP)
}

/** One of the candidates, not what was played just now if there is anything else. */
function pickFromClass(
  candidates: readonly VideoSegment[],
  recent: readonly string[] = [],
  random: Random = Math.random,
): VideoSegment | undefined {
  const avoided = recent.slice(candidates.length >= 4 ? -2 : -1)
  const fresh = candidates.filter(({ url }) => !avoided.includes(url))
  const left = fresh.length ? fresh : candidates
  return left.length > 1 ? left[Math.min(left.length - 1, Math.floor(random() * left.length))] : left[0]
}

/** Mostly a rest, now and then a movement. */
function pickNextSegment(
  segments: readonly VideoSegment[],
  { last, missCount = 0, recent = {} }: PlayState,
  playStrategy?: SegmentPlayStrategy | null,
  random: Random = Math.random,
): VideoSegment | undefined {
  const idle = segments.filter(isIdle)
  const disturb = segments.filter(segment => !isIdle(segment))
  const mustRest = last !== undefined && !isIdle(last) && playStrategy?.idleAfterDisturb !== false
  const isDisturbed =
    idle.length && disturb.length ? !mustRest && random() < disturbProbability(missCount) : !idle.length
  return isDisturbed
    ? pickFromClass(disturb, recent.disturb, random)
    : pickFromClass(idle, recent.idle, random)
}

interface PlaylistOptions {
  videos?: readonly VideoSegment[] | null
  playStrategy?: SegmentPlayStrategy | null
  /** Address of the clip that plays first; else it is the first rest. */
  firstUrl?: string
  random?: Random
}

/** Strings the clips of one scene together to an endless loop. */
export class SegmentPlaylist {
  readonly segments: VideoSegment[]
  readonly playStrategy: SegmentPlayStrategy
  readonly random: Random
  missCount = 0
  readonly recent: Record<SegmentRole, string[]> = { idle: [], disturb: [] }
  current?: VideoSegment
  next?: VideoSegment

  constructor({ videos, playStrategy, firstUrl, random = Math.random }: PlaylistOptions) {
    this.segments = normalizeSegments(videos)
    this.playStrategy = playStrategy ?? {}
    this.random = random
    const { segments } = this
    this.next = segments.find(({ url }) => url === firstUrl) ?? segments.find(isIdle) ?? segments[0]
    this.advance()
  }

  /** The next segment plays now, and another one is chosen to follow. */
  advance(): VideoSegment | undefined {
    if (!this.next) return
    this.current = this.next
    this.markPlayed(this.current)
    this.repickNext()
    return this.current
  }

  markPlayed(segment: VideoSegment) {
    const isRest = isIdle(segment)
    const recent = this.recent[isRest ? 'idle' : 'disturb']
    recent.push(segment.url)
    if (recent.length > 2) recent.shift()
    this.missCount = isRest ? this.missCount + 1 : 0
  }

  pick(): VideoSegment | undefined {
    return pickNextSegment(
      this.segments,
      { last: this.current, missCount: this.missCount, recent: this.recent },
      this.playStrategy,
      this.random,
    )
  }

  /** The chosen one can't be had: another choice, which may be the same. */
  repickNext(): VideoSegment | undefined {
    this.next = this.pick()
    return this.next
  }
}

import { normalizeSegments, type SegmentPlayStrategy, type VideoSegment } from './VideoSegment'

/** How likely a movement breaks the rest, while the rest hasn't lasted long. */
const DISTURB_BASE_PROBABILITY = 0.15
/** From so many rests in a row on, a movement becomes likelier with each. */
const DISTURB_BOOST_AFTER_MISS_COUNT = 6
const DISTURB_PROBABILITY_STEP = 0.1
/** After so many it is certain. */
const DISTURB_FORCE_MISS_COUNT = 10

type Random = () => number

const isIdle = ({ role }: VideoSegment) => role === 'idle'

export function disturbProbability(missCount: number): number {
  if (missCount >= DISTURB_FORCE_MISS_COUNT) return 1
  const steps = Math.max(0, missCount - DISTURB_BOOST_AFTER_MISS_COUNT + 1)
  return Math.min(1, DISTURB_BASE_PROBABILITY + steps * DISTURB_PROBABILITY_STEP)
}

/** One of the candidates, not what was played just now if there is anything else. */
function pickFromClass(candidates: VideoSegment[], recent: readonly string[], random: Random) {
  const avoided = recent.slice(candidates.length >= 4 ? -2 : -1)
  const fresh = candidates.filter(({ url }) => !avoided.includes(url))
  const left = fresh.length ? fresh : candidates
  return left.length > 1 ? left[Math.min(left.length - 1, Math.floor(random() * left.length))] : left[0]
}

interface PlaylistOptions {
  videos: readonly VideoSegment[]
  playStrategy?: SegmentPlayStrategy | null
  /** Address of the clip that plays first; else it is the first rest. */
  firstUrl?: string
  random?: Random
}

/** Strings the clips of one scene together to an endless loop: mostly rest, now and then a movement. */
export class SegmentPlaylist {
  readonly #idle: VideoSegment[]
  readonly #disturb: VideoSegment[]
  readonly #restsAfterDisturb: boolean
  readonly #random: Random
  /** The last two of each class, the one that plays now included. */
  readonly #recent = { idle: [] as string[], disturb: [] as string[] }
  /** Rests in a row. */
  #missCount = 0
  current?: VideoSegment
  next?: VideoSegment

  constructor({ videos, playStrategy, firstUrl, random = Math.random }: PlaylistOptions) {
    const segments = normalizeSegments(videos)
    this.#idle = segments.filter(isIdle)
    this.#disturb = segments.filter(segment => !isIdle(segment))
    this.#restsAfterDisturb = playStrategy?.idleAfterDisturb !== false
    this.#random = random
    this.next = segments.find(({ url }) => url === firstUrl) ?? this.#idle[0] ?? segments[0]
    this.advance()
  }

  /** The next segment plays now, and another one is chosen to follow. */
  advance(): VideoSegment | undefined {
    this.current = this.next
    if (!this.current) return
    const isRest = isIdle(this.current)
    const recent = this.#recent[isRest ? 'idle' : 'disturb']
    recent.push(this.current.url)
    if (recent.length > 2) recent.shift()
    this.#missCount = isRest ? this.#missCount + 1 : 0
    this.repickNext()
    return this.current
  }

  /** The chosen one can't be had: another choice, which may be the same. */
  repickNext() {
    const kind = this.#isDisturbed() ? 'disturb' : 'idle'
    const candidates = kind === 'disturb' ? this.#disturb : this.#idle
    this.next = pickFromClass(candidates, this.#recent[kind], this.#random)
  }

  #isDisturbed() {
    if (!this.#idle.length || !this.#disturb.length) return !this.#idle.length
    if (this.#restsAfterDisturb && !isIdle(this.current!)) return false
    return this.#random() < disturbProbability(this.#missCount)
  }
}

/** A clip of a segmented video: the role at rest ("idle"), or a short movement. */
export interface VideoSegment {
  url: string
  /** Everything but "idle" counts as "disturb". */
  role?: string
  prob?: number
  /** Cache key of the clip. */
  md5?: string
  index?: number
}

export interface SegmentPlayStrategy {
  /** Whether an idle clip follows every movement; true by default. */
  idleAfterDisturb?: boolean
}

export const SegmentRole = { IDLE: 'idle', DISTURB: 'disturb' } as const
export type SegmentRole = (typeof SegmentRole)[keyof typeof SegmentRole]

export const isIdle = ({ role }: VideoSegment) => role === SegmentRole.IDLE

/** Drops segments without an address and replaces an invalid `prob` by 0, since servers send both. */
export const normalizeSegments = (videos: readonly VideoSegment[] | null | undefined): VideoSegment[] =>
  Array.from(videos ?? []).flatMap(segment =>
    segment?.url ? { ...segment, prob: Math.max(0, Number(segment.prob) || 0) } : [],
  )

/** Returns whether the clips form a loop: that takes at least one idle clip. */
export const isMultiSegment = (videos: readonly VideoSegment[] | null | undefined): boolean =>
  normalizeSegments(videos).some(isIdle)

/** Identifies a list of clips. Addresses are left out, because they are signed anew with each answer. */
export const segmentsKey = (videos: readonly VideoSegment[]) =>
  normalizeSegments(videos)
    .map(({ md5, role, index, prob }) => [md5, role, index, prob].join(':'))
    .join()

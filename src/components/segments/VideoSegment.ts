/** One clip of a video that loops in segments: the role at rest, or a short movement that breaks the rest. */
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
  /** Rest after every movement, unless false. */
  idleAfterDisturb?: boolean
}

export const SegmentRole = { IDLE: 'idle', DISTURB: 'disturb' } as const
export type SegmentRole = (typeof SegmentRole)[keyof typeof SegmentRole]

export const isIdle = ({ role }: VideoSegment) => role === SegmentRole.IDLE

/** The segments that have an address, with a chance that can be counted on. Servers send other things, too. */
export const normalizeSegments = (videos: readonly VideoSegment[] | null | undefined): VideoSegment[] =>
  Array.from(videos ?? []).flatMap(segment =>
    segment?.url ? { ...segment, prob: Math.max(0, Number(segment.prob) || 0) } : [],
  )

/** Only a list with a rest in it loops in segments. */
export const isMultiSegment = (videos: readonly VideoSegment[] | null | undefined): boolean =>
  normalizeSegments(videos).some(isIdle)

/** Addresses are signed anew each time; a list is the same as long as this is. */
export const segmentsKey = (videos: readonly VideoSegment[]) =>
  normalizeSegments(videos)
    .map(({ md5, role, index, prob }) => [md5, role, index, prob].join(':'))
    .join()

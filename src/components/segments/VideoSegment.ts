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

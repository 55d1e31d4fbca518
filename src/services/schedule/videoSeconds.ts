/** Lengths of a role's films, in seconds. */
export const VIDEO_SECONDS_OPTIONS = [5, 10, 15, 20, 25, 30] as const
export type VideoSeconds = (typeof VIDEO_SECONDS_OPTIONS)[number]

export const DEFAULT_VIDEO_SECONDS: VideoSeconds = 5

export interface VideoSecondsOption {
  seconds: VideoSeconds
  diamondCost: number | null
}

export const isVideoSeconds = (value: unknown): value is VideoSeconds =>
  VIDEO_SECONDS_OPTIONS.includes(value as VideoSeconds)

/** Returns the value if it is one of the lengths, else the shortest. */
export const validVideoSeconds = (value: unknown): VideoSeconds =>
  isVideoSeconds(value) ? value : DEFAULT_VIDEO_SECONDS

export const parseVideoSecondsOptions = (list: unknown): VideoSecondsOption[] =>
  (Array.isArray(list) ? (list as (Partial<VideoSecondsOption> | null)[]) : [])
    .flatMap(option =>
      isVideoSeconds(option?.seconds)
        ? { seconds: option.seconds, diamondCost: option.diamondCost ?? null }
        : [],
    )
    .sort((one, other) => one.seconds - other.seconds)

export const parseVideoSecondsLeft = (value: unknown): number | null =>
  Number.isFinite(value) && (value as number) >= 0 ? (value as number) : null

/** Whether free seconds are left, but fewer than needed. */
export const isVideoSecondsShort = (left: number | null, needed: number): boolean =>
  left !== null && left > 0 && left < needed

/** Computes the price of a film from that of the shortest one; null if that isn't a valid price. */
export function tierPrice(shortest: unknown, seconds: number): number | null {
  if (shortest === undefined || shortest === null || shortest === '') return null
  const price = Number(shortest)
  if (!Number.isFinite(price) || price < 0) return null
  return (price * validVideoSeconds(seconds)) / DEFAULT_VIDEO_SECONDS
}

/** How long a role's films may last. */
export const VIDEO_SECONDS_OPTIONS = [5, 10, 15, 20, 25, 30] as const
export type VideoSeconds = (typeof VIDEO_SECONDS_OPTIONS)[number]

export const DEFAULT_VIDEO_SECONDS: VideoSeconds = 5

export interface VideoSecondsOption {
  seconds: VideoSeconds
  diamondCost: number | null
}

export const isVideoSeconds = (value: unknown): value is VideoSeconds =>
  VIDEO_SECONDS_OPTIONS.includes(value as VideoSeconds)

/** A length that can't be chosen counts as the shortest. */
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

/** Something is left, but not enough. */
export const isVideoSecondsShort = (left: number | null, needed: number): boolean =>
  left !== null && left > 0 && left < needed

/** What a film of that length costs, by the price of the shortest one; null when that is no price. */
export function tierPrice(shortest: unknown, seconds: number): number | null {
  if (shortest === undefined || shortest === null || shortest === '') return null
  const price = Number(shortest)
  if (!Number.isFinite(price) || price < 0) return null
  return (price * validVideoSeconds(seconds)) / DEFAULT_VIDEO_SECONDS
}

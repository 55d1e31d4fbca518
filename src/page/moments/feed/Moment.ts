import type { MediaItem } from '../../../components/media/MediaItem'
import type { Id } from '../../../core/ids'

/** What a moment is made of. */
export const MomentLevel = { TEXT: 1, IMAGE: 2, VIDEO: 3 } as const
export type MomentLevel = (typeof MomentLevel)[keyof typeof MomentLevel]

const TEMPLATE = 1
const CUSTOM = 2
const SHORT_DRAMA = 2
const FREE = 1

export interface MomentMedia extends Pick<MediaItem, 'videos' | 'playStrategy' | 'objectKeyCipher'> {
  /** The picture, or the film's cover. */
  url?: string
  thumbnailUrl?: string
  videoUrl?: string
}

/** Something that a role posted, as the server tells of it. */
export interface Moment {
  id: number
  /** Names it for everything that is done with it. */
  libraryId?: Id
  momentType?: number
  type?: number
  currentLevel?: MomentLevel
  /** What it becomes next, and for how many diamonds. */
  upgradeTargetLevel?: MomentLevel
  upgradeStatus?: string
  upgradeCostDiamond?: number
  /** For the shortest film; a longer one costs as much more. */
  upgradeBaseCostDiamond?: number
  /** Its words. */
  moments?: string
  items?: MomentMedia[]
  materialTag?: Id
  createdTime?: string
  createdTimeFull?: string
  /** The day to which it belongs in the album. */
  momentDate?: string
  location?: string
  /** Of a short drama; 2 lies. */
  aspectRatio?: number
  durationMin?: number
}

export const isDrama = ({ momentType }: Moment) => Number(momentType) === SHORT_DRAMA
export const isFree = ({ materialTag }: Moment) => Number(materialTag) === FREE
export const mediaOf = ({ items }: Moment) => (Array.isArray(items) ? items : [])

export const canDeleteMoment = (moment: Moment) =>
  Boolean(moment.libraryId) && (isDrama(moment) || moment.type === CUSTOM)
/** It may get pictures, or become a film. */
export const canUpgradeMoment = (moment: Moment) =>
  Boolean(moment.currentLevel) && !isDrama(moment) && moment.type !== TEMPLATE
export const canRedoMoment = (moment: Moment) =>
  Boolean(moment.libraryId) &&
  !isDrama(moment) &&
  Number(moment.type) === CUSTOM &&
  Number(moment.currentLevel) >= MomentLevel.IMAGE

/** What is being made of it right now. */
export const levelInWork = ({ upgradeStatus, upgradeTargetLevel }: Moment) =>
  upgradeStatus === 'PROCESSING' ? upgradeTargetLevel : undefined

export const previewMedia = (moment: Moment, media: MomentMedia, roleName: string): MediaItem => ({
  supportType: Number(moment.currentLevel) === MomentLevel.VIDEO ? 'video' : 'image',
  uri: media.url ?? '',
  thumbnailUri: media.thumbnailUrl,
  uploadUri: media.videoUrl,
  videos: media.videos,
  playStrategy: media.playStrategy,
  objectKeyCipher: media.objectKeyCipher,
  momentId: moment.id,
  libraryId: moment.libraryId,
  momentText: moment.moments,
  canUpgrade: canUpgradeMoment(moment),
  canRedo: canRedoMoment(moment),
  canDelete: canDeleteMoment(moment),
  roleName,
})

/** On the time line a moment may come back under another id. */
export const onTimeline = ({ momentType, libraryId, id }: Moment) => `${momentType || 1}:${libraryId ?? id}`
/** An album may show one moment of the library on several days. */
export const inAlbum = ({ id }: Moment) => String(id)

/**
 * The newest page over what is held already. A moment never loses pictures that it has had; what the page lacks comes
 * after it.
 */
export function mergeAvailableMoments(
  held: readonly Moment[],
  page: readonly Moment[],
  keyOf = onTimeline,
): Moment[] {
  const known = new Map(held.map(moment => [keyOf(moment), moment]))
  const merged = new Map<string, Moment>()
  for (const moment of [...page, ...held]) {
    const key = keyOf(moment)
    if (merged.has(key)) continue
    const before = known.get(key)
    const isPoorer = before && (before.currentLevel || 1) > (moment.currentLevel || 1)
    merged.set(key, isPoorer ? { ...moment, currentLevel: before.currentLevel, items: before.items } : moment)
  }
  return [...merged.values()]
}

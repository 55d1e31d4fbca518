import type { MediaItem } from '../../../components/media/MediaItem'
import type { Id } from '../../../core/ids'
import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'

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

/** A role's post, with the server's field names. */
export interface Moment {
  id: number
  /** Identifies the moment in requests that change it. */
  libraryId?: Id
  momentType?: number
  type?: number
  currentLevel?: MomentLevel
  /** The level that an upgrade leads to. */
  upgradeTargetLevel?: MomentLevel
  upgradeStatus?: string
  upgradeCostDiamond?: number
  /** Price of the shortest film; longer ones cost proportionally more. */
  upgradeBaseCostDiamond?: number
  /** The text. */
  moments?: string
  items?: MomentMedia[]
  materialTag?: Id
  createdTime?: string
  createdTimeFull?: string
  /** The day under which the album shows the moment. */
  momentDate?: string
  location?: string
  /** Short dramas only: 1 is portrait, 2 landscape. */
  aspectRatio?: number
  durationMin?: number
}

export const isDrama = ({ momentType }: Moment) => Number(momentType) === SHORT_DRAMA
export const isFree = ({ materialTag }: Moment) => Number(materialTag) === FREE
export const mediaOf = ({ items }: Moment) => (Array.isArray(items) ? items : [])

export const canDeleteMoment = (moment: Moment) =>
  Boolean(moment.libraryId) && (isDrama(moment) || moment.type === CUSTOM)
/** Whether pictures or a film can be generated for the moment. */
export const canUpgradeMoment = (moment: Moment) =>
  Boolean(moment.currentLevel) && !isDrama(moment) && moment.type !== TEMPLATE
export const canRedoMoment = (moment: Moment) =>
  Boolean(moment.libraryId) &&
  !isDrama(moment) &&
  Number(moment.type) === CUSTOM &&
  Number(moment.currentLevel) >= MomentLevel.IMAGE

/** Whether the server is generating pictures or a film. */
export const isInProgress = ({ upgradeStatus }: Moment) => upgradeStatus === 'PROCESSING'
/** The level that is being generated, if any. */
export const levelInProgress = (moment: Moment) =>
  isInProgress(moment) ? moment.upgradeTargetLevel : undefined

/** Address of a tile's picture. Servers may send the whole picture as its own thumbnail. */
export const tilePicture = ({ url = '', thumbnailUrl }: MomentMedia, width = 240) =>
  thumbnailUrl && thumbnailUrl !== url ? thumbnailUrl : ImageUrlUtil.compressImage(url, { w: width })

export const previewMedia = (moment: Moment, media: MomentMedia, roleName: string): MediaItem => ({
  supportType: Number(moment.currentLevel) === MomentLevel.VIDEO ? 'video' : 'image',
  uri: media.url ?? '',
  thumbnailUri: tilePicture(media),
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

/** Merge key for the time line, where the same moment may return under another `id`. */
export const onTimeline = ({ momentType, libraryId, id }: Moment) => `${momentType || 1}:${libraryId ?? id}`
/** Merge key for the album, which may show the same library entry on several days. */
export const inAlbum = ({ id }: Moment) => String(id)

/**
 * Puts the newest page before the held moments, without duplicates. A moment keeps pictures or a film that the page
 * lacks, since answers may be stale.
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

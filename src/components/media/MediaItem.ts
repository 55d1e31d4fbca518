import type { Id } from '../../core/ids'
import type { SegmentPlayStrategy, VideoSegment } from '../segments/VideoSegment'

/** One page of `MediaPreview`: a picture, or a silent film under its cover. */
export interface MediaItem {
  supportType: 'image' | 'video'
  /** The picture, or the film's cover; an address or a path of the phone. */
  uri: string
  /** Stands there until the picture has loaded. */
  thumbnailUri?: string
  /** The film itself. */
  uploadUri?: string
  resizeMode?: 'contain' | 'cover'
  /** Somebody's own photo, which no AI has made. */
  isOwn?: boolean
  /** A film that loops in several clips. */
  videos?: readonly VideoSegment[]
  playStrategy?: SegmentPlayStrategy | null

  /** The moment that it belongs to, if any, and what may be done with that. */
  momentId?: Id
  libraryId?: Id
  momentText?: string
  canUpgrade?: boolean
  canRedo?: boolean
  canDelete?: boolean

  roleName?: string
  /** Names the file on the page that a shared link opens. */
  objectKeyCipher?: string
}

/** What is shown, saved and shared: the film, or the picture. */
export const sourceOf = ({ supportType, uri, uploadUri }: MediaItem) =>
  (supportType === 'video' && uploadUri) || uri

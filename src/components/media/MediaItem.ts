import type { Id } from '../../core/ids'
import type { SegmentPlayStrategy, VideoSegment } from '../segments/VideoSegment'

/** A page of `MediaPreview`: a picture, or a video with its cover. */
export interface MediaItem {
  supportType: 'image' | 'video'
  /** Address or file path of the picture or the video's cover. */
  uri: string
  /** Shown until the picture has loaded. */
  thumbnailUri?: string
  /** Address or file path of the video. */
  uploadUri?: string
  resizeMode?: 'contain' | 'cover'
  /** The user's own photo: gets no AI logo. */
  isOwn?: boolean
  /** Clips of a looping video that has several. */
  videos?: readonly VideoSegment[]
  playStrategy?: SegmentPlayStrategy | null

  /** The moment to which the item belongs, and the actions that are allowed on it. */
  momentId?: Id
  libraryId?: Id
  momentText?: string
  canUpgrade?: boolean
  canRedo?: boolean
  canDelete?: boolean

  roleName?: string
  /** Identifies the file on the web page that a shared link opens. */
  objectKeyCipher?: string
}

/** Returns the address to save and share: the video's, or else the picture's. */
export const sourceOf = ({ supportType, uri, uploadUri }: MediaItem) =>
  (supportType === 'video' && uploadUri) || uri

import { MINUTE } from '../../core/time'

/** Of one file; then the line counts as broken. */
export const LONGEST_UPLOAD = 2 * MINUTE

export interface UploadFileItem {
  filePath: string
}

/** A file in the object storage; the server is told its key. */
export interface UploadedFile {
  objectKey: string
  /** "1" when it was stored. */
  result: string
  host: string
}

export interface UploadOptions {
  /** Stands in the key: the user's id for their photos. */
  randomId?: string
  /** The ending when the path has none; ".png" else. */
  format?: string
  isPublic?: boolean
}

/** ".JPG" of a path that has an ending, else the given one. */
export const extensionOf = (path: string, format = '.png'): string =>
  path.match(/.(\.[a-z\d]+)$/i)?.[1] ?? format

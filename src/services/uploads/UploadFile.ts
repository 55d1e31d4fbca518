import { MINUTE } from '../../core/time'

/** Time-out for each file. */
export const UPLOAD_TIMEOUT = 2 * MINUTE

export interface UploadFileItem {
  filePath: string
}

/** A file in the object storage. Other requests refer to it by its key. */
export interface UploadedFile {
  objectKey: string
  /** "1" if the file was stored. */
  result: string
  host: string
}

export interface UploadOptions {
  /** Becomes part of the key, such as the user's id for their photos. */
  randomId?: string
  /** File extension if the path has none; defaults to ".png". */
  format?: string
  isPublic?: boolean
}

/** Returns the path's extension, such as ".JPG", or `format` if it has none. */
export const extensionOf = (path: string, format = '.png'): string =>
  path.match(/.(\.[a-z\d]+)$/i)?.[1] ?? format

import { background } from '../../core/background'
import { MINUTE } from '../../core/time'
import { files } from '../../native/files/files'
import { jpegCopy } from '../../native/pictures/jpegCopy'
import { localPhotos } from '../../native/pictures/localPhotos'
import type { PhotoOptions } from '../../native/pictures/photoPicker'
import { ApiClient } from '../requests/ApiClient'
import { UploadService } from '../uploads/UploadService'

export const MAX_CHAT_PHOTO_BYTES = 10 * 1024 * 1024
/** Minimum width and height in pixels; the server can't recognise anything on smaller photos. */
export const SMALLEST_SIDE = 300
export const MAX_PHOTO_TEXT = 2000
const UNREADABLE = '无法读取图片文件'

/** Options for the camera and the system's photo picker. */
export const CHAT_PHOTO_OPTIONS: PhotoOptions = { compressImageQuality: 0.7, forceJpg: true }

/**
 * A file from the camera or the system's picker (`path`), or a photo in the phone's library (`id` or `uri`), which has
 * to be exported first.
 */
interface PickedChatPhoto {
  path?: string
  id?: string
  uri?: string
  width: number
  height: number
}

interface StoredChatPhoto {
  /** Key in the object storage. */
  key: string
  width: number
  height: number
  /** In bytes. */
  size: number
}

/** Uploads a photo for the chat. Rejects with a message for the user. */
export async function uploadChatPhoto(photo: PickedChatPhoto): Promise<StoredChatPhoto> {
  const { width, height, path } = photo
  if (!(width >= SMALLEST_SIDE && height >= SMALLEST_SIDE)) throw new Error('图片宽高均需至少300px')
  if (path) return { ...(await store(path)), width, height }
  const original = { uri: localPhotos.sourceOf(photo), width, height }
  const copy = await jpegCopy(original, CHAT_PHOTO_OPTIONS.compressImageQuality).catch(cause =>
    Promise.reject(new Error(UNREADABLE, { cause })),
  )
  try {
    return { ...(await store(copy.path)), width, height }
  } finally {
    background(files.remove(copy.path), 'delete the copy of a photo')
  }
}

async function store(filePath: string) {
  const size = (await files.stat(filePath))?.size
  if (!size) throw new Error(UNREADABLE)
  if (size > MAX_CHAT_PHOTO_BYTES) throw new Error('图片大小不能超过10MB')
  const key = await UploadService.storeFile(filePath)
  if (!key) throw new Error('图片上传失败')
  return { key, size }
}

/** Resolves with the server's description of a photo. The role receives this text, not the picture. */
export async function understandChatPhoto(key: string, userId: number | string | null): Promise<string> {
  const { data } = await ApiClient.query<{ imageText?: string }>(
    '/api/scc/biz/chain/understandImage',
    { userId, key, params_encrypt: true },
    { timeout: MINUTE },
  )
  if (!data?.imageText?.trim()) throw new Error('未获取到图片描述')
  return data.imageText
}

interface SentMedia {
  url: string
  originUrl?: string
  key?: string
}

/** Returns the photos that the user sent in an earlier round. */
export function parseHistoryPhotos(round: {
  inputContentType?: number | string
  inputMediaList?: (Partial<SentMedia> | null)[] | null
}): SentMedia[] {
  const hasPhotos = [2, 3].includes(Number(round.inputContentType))
  if (!hasPhotos || !Array.isArray(round.inputMediaList)) return []
  return round.inputMediaList.filter((media): media is SentMedia => /^https?:\/\//i.test(media?.url ?? ''))
}

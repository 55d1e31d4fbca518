import { background } from '../../core/background'
import { MINUTE } from '../../core/time'
import { files } from '../../native/files/files'
import { jpegCopy } from '../../native/pictures/jpegCopy'
import { localPhotos } from '../../native/pictures/localPhotos'
import type { PhotoOptions } from '../../native/pictures/photoPicker'
import { ApiClient } from '../requests/ApiClient'
import { UploadService } from '../uploads/UploadService'

/** In bytes. */
export const MAX_CHAT_PHOTO_BYTES = 10 * 1024 * 1024
/** In pixels, both ways: below it nothing can be told from a photo. */
export const SMALLEST_SIDE = 300
export const MAX_PHOTO_TEXT = 2000
const UNREADABLE = '无法读取图片文件'

/** How the camera and the system's photo library hand a photo over. */
export const CHAT_PHOTO_OPTIONS: PhotoOptions = { compressImageQuality: 0.7, forceJpg: true }

/** A file from the camera or the system's picker, or a photo of the phone's library, which is no file yet. */
interface PickedChatPhoto {
  path?: string
  id?: string
  uri?: string
  width: number
  height: number
}

interface StoredChatPhoto {
  /** Of the object storage. */
  key: string
  width: number
  height: number
  /** In bytes. */
  size: number
}

/** Stores a photo where the chat's server finds it. Fails with a sentence for people. */
export async function uploadChatPhoto(photo: PickedChatPhoto): Promise<StoredChatPhoto> {
  const { width, height, path } = photo
  if (!(width >= SMALLEST_SIDE && height >= SMALLEST_SIDE)) throw new Error('图片宽高均需至少300px')
  if (path) return { ...(await store(path)), width, height }
  const copy = await jpegCopy(localPhotos.sourceOf(photo), CHAT_PHOTO_OPTIONS.compressImageQuality).catch(
    cause => Promise.reject(new Error(UNREADABLE, { cause })),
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

/** The server's description of a photo: the role doesn't see it otherwise. */
export async function understandChatPhoto(key: string, userId: number | string | null): Promise<string> {
  const { data } = await ApiClient.doPostRequest<{ imageText?: string }>(
    '/api/scc/biz/chain/understandImage',
    { userId, key, params_encrypt: true },
    MINUTE,
  )
  if (!data?.imageText?.trim()) throw new Error('未获取到图片描述')
  return data.imageText
}

interface SentMedia {
  url: string
  originUrl?: string
  key?: string
}

/** The photos among what the user said in an earlier round. */
export function parseHistoryPhotos(round: {
  inputContentType?: number | string
  inputMediaList?: (Partial<SentMedia> | null)[] | null
}): SentMedia[] {
  const hasPhotos = [2, 3].includes(Number(round.inputContentType))
  if (!hasPhotos || !Array.isArray(round.inputMediaList)) return []
  return round.inputMediaList.filter((media): media is SentMedia => /^https?:\/\//i.test(media?.url ?? ''))
}

import { MINUTE } from '../core/time'
import { files } from '../native/files'
import { ApiClient } from './ApiClient'
import { UploadService } from './UploadService'

/** In bytes. */
export const MAX_CHAT_PHOTO_BYTES = 10 * 1024 * 1024
/** In pixels, both ways: below it nothing can be told from a photo. */
const SMALLEST_SIDE = 300
export const MAX_PHOTO_TEXT = 2000

/** A picture file on the phone. */
export interface PickedChatPhoto {
  path?: string
  width: number
  height: number
}

export interface StoredChatPhoto {
  /** Of the object storage. */
  key: string
  width: number
  height: number
  /** In bytes. */
  size: number
}

/** Stores a photo where the chat's server finds it. Fails with a sentence for people. */
export async function uploadChatPhoto(photo: PickedChatPhoto): Promise<StoredChatPhoto> {
  const { width, height, path: filePath = '' } = photo
  if (!(width >= SMALLEST_SIDE && height >= SMALLEST_SIDE)) throw new Error('图片宽高均需至少300px')
  const size = filePath && (await files.stat(filePath))?.size
  if (!size) throw new Error('无法读取图片文件')
  if (size > MAX_CHAT_PHOTO_BYTES) throw new Error('图片大小不能超过10MB')
  const [stored] = await UploadService.aliOSSupLoadAuto([{ filePath }])
  if (!stored?.objectKey || String(stored.result) !== '1') throw new Error('图片上传失败')
  return { key: stored.objectKey, width, height, size }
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

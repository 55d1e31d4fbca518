import dayjs from 'dayjs'
import { settings } from '../../config/settings'
import { Scope } from '../../core/Scope'
import { FitStr } from '../../i18n/SourceTextI18n'
import { type Files, files } from '../../native/files/files'
import { isWebPage } from '../../native/files/webPage'
import { uuid } from '../../native/host/uuid'
import { ApiClient } from '../requests/ApiClient'
import { RequestFailure } from '../requests/ApiResponse'
import { serverNow } from '../requests/serverNow'
import { type StorageCredentials, storageSignature } from './storageSignature'
import {
  extensionOf,
  UPLOAD_TIMEOUT,
  type UploadedFile,
  type UploadFileItem,
  type UploadOptions,
} from './UploadFile'

const CONTENT_TYPES: Record<string, string> = {
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.png': 'image/png',
  '.webp': 'image/webp',
  '.gif': 'image/gif',
  '.mp3': 'audio/mpeg',
  '.wav': 'audio/wav',
  '.m4a': 'audio/mp4',
  '.txt': 'text/plain',
}

/** Joins a message for the user with details for developers. */
const failure = (sentence: string, ...details: (string | undefined)[]) =>
  new Error([FitStr(sentence), ...details].filter(Boolean).join(' '))

interface Storage extends StorageCredentials {
  uploadHost: string
  /** The host that serves the files. */
  publicHost: string
}

type Reply = Partial<Record<keyof StorageCredentials | 'bucket' | 'endpoint' | 'public_bucket_host', string>>

/**
 * Throws if the response names a host other than the configured storage, so that files and credentials never go
 * elsewhere.
 */
function storageOf(reply: Reply = {}): Storage {
  const { accessKeyId, accessKeySecret, stsToken, region, bucket, endpoint, public_bucket_host } = reply
  const { prefix, domain } = settings.objectStorage
  const host = `${prefix}${region}.${domain}`
  const isOurs =
    /^[a-z\d-]+$/.test(region ?? '') &&
    /^[a-z\d][a-z\d-]+$/.test(bucket ?? '') &&
    [`https://${host}`, `https://${host}/`].includes(endpoint ?? '')
  if (!isOurs || !region || !accessKeyId || !accessKeySecret || !stsToken)
    throw new Error('TOS 临时凭证不完整或存储地址无效')
  return {
    accessKeyId,
    accessKeySecret,
    stsToken,
    region,
    uploadHost: `${bucket}.${host}`,
    publicHost: (public_bucket_host ?? '').replace(/\/+$/, ''),
  }
}

/** Object storage of the global edition. Each call requests new temporary credentials. */
export class StorageAbroad {
  readonly #api: Pick<typeof ApiClient, 'query'>
  readonly #files: Pick<Files, 'upload'>

  constructor(api: Pick<typeof ApiClient, 'query'>, place: Pick<Files, 'upload'>) {
    this.#api = api
    this.#files = place
  }

  /** Uploads one file after another. The first failure stops it; files uploaded before stay stored. */
  async uploadFilesToTos(items: UploadFileItem[], options: UploadOptions = {}): Promise<UploadedFile[]> {
    if (!items.length) return []
    const storage = await this.#open(options.isPublic)
    const uploaded: UploadedFile[] = []
    for (const { filePath } of items) {
      if (!filePath?.trim()) throw new Error('上传文件路径不能为空')
      const objectKey = this.createDatedTosObjectKey(filePath, options)
      await this.#put(filePath, objectKey, storage)
      uploaded.push({ objectKey, result: '1', host: storage.publicHost })
    }
    return uploaded
  }

  /** Uploads a file under a key chosen by the caller, so that a retry doesn't store it twice. */
  async uploadToTos(filePath: string, objectKey: string): Promise<string> {
    await this.#put(filePath, objectKey, await this.#open())
    return objectKey
  }

  createTosObjectKey = (filePath: string): string => `badge/character/${uuid()}${extensionOf(filePath)}`

  createDatedTosObjectKey = (
    filePath: string,
    { randomId = '', format }: UploadOptions = {},
    date = new Date(),
  ): string =>
    `badge/${dayjs(date).format('YYYY/MM/DD')}/${uuid()}-${randomId}${extensionOf(filePath, format)}`

  async #open(isPublic = false): Promise<Storage> {
    const params = { businessCode: 'badge', isPublic, params_encrypt: true }
    const url = '/api/tool/oss/encrypt/getVolAccessToken'
    const reply = await this.#api.query<Reply>(url, params).catch(error => {
      const code = String(error instanceof RequestFailure ? error.code : '')
      throw failure('TOS 凭证请求失败', /^-?\d+$/.test(code) ? code : '')
    })
    return storageOf(reply.data)
  }

  async #put(filePath: string, objectKey: string, storage: Storage) {
    const path = `/${objectKey.split('/').map(encodeURIComponent).join('/')}`
    const contentType = CONTENT_TYPES[extensionOf(objectKey, '').toLowerCase()] ?? 'application/octet-stream'
    const headers = {
      ...storageSignature(storage.uploadHost, path, storage, new Date(serverNow())),
      'Content-Type': contentType,
    }
    const timer = new Scope()
    const abort = new AbortController()
    timer.after(UPLOAD_TIMEOUT, () => abort.abort())
    const { status, body } = await this.#files
      .upload(filePath, `https://${storage.uploadHost}${path}`, { headers, signal: abort.signal })
      .catch(error => {
        throw new Error('TOS 上传连接失败', { cause: error })
      })
      .finally(timer.end)
    if (status >= 200 && status < 300 && !isWebPage(body)) return
    const reason = body.match(/<Code>\s*([a-z\d]+)\s*<\/Code>/i)?.[1]
    throw failure('TOS 上传失败', `HTTP ${status}`, reason)
  }
}

export const TosUploader = new StorageAbroad(ApiClient, files)

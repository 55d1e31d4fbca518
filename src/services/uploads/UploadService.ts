import { EventTracker } from '../../analytics/EventTracker'
import { MarketConfig } from '../../config/MarketConfig'
import { withTimeout } from '../../core/withTimeout'
import { type OssCredentials, type OssUploader, uploadToOss } from '../../native/files/ossUploader'
import { uuid } from '../../native/host/uuid'
import { isAndroid } from '../../native/platform'
import { UserCenter } from '../account/UserCenter'
import { ApiClient } from '../requests/ApiClient'
import { NoAnswer } from '../requests/ApiResponse'
import { TosUploader } from './TosUploader'
import {
  extensionOf,
  UPLOAD_TIMEOUT,
  type UploadedFile,
  type UploadFileItem,
  type UploadOptions,
} from './UploadFile'

type Reply = Partial<OssCredentials & { filePrefix: string; host: string }>

/** Uploads files to the object storage; other requests refer to them by key. Each market has its own storage. */
export class Uploads {
  readonly #api: Pick<typeof ApiClient, 'query'>
  readonly #abroad: Pick<typeof TosUploader, 'uploadFilesToTos'> | undefined
  readonly #upload: OssUploader

  constructor(
    api: Pick<typeof ApiClient, 'query'>,
    abroad: Pick<typeof TosUploader, 'uploadFilesToTos'> | undefined,
    upload: OssUploader,
  ) {
    this.#api = api
    this.#abroad = abroad
    this.#upload = upload
  }

  /** Resolves with the uploaded files, in the given order. */
  async aliOSSupLoadAuto(items: UploadFileItem[], options: UploadOptions = {}): Promise<UploadedFile[]> {
    EventTracker.customEventWithNode('upload', { when: 'ready2Upload' })
    if (this.#abroad) return this.#abroad.uploadFilesToTos(items, options)
    const { data } = await this.#api.query<Reply>('/api/tool/oss/encrypt/getAccessToken', {
      businessCode: 'badge',
      isPublic: options.isPublic ?? false,
      params_encrypt: true,
    })
    const {
      accessKeyId,
      accessKeySecret,
      endpoint,
      securityToken = '',
      bucketName = '',
      filePrefix = '',
      host = '',
    } = data ?? {}
    if (!accessKeyId || !accessKeySecret || !endpoint)
      throw new Error('accessKeyId、accessKeySecret、host could not be null')
    const uploading = this.#upload(
      { accessKeyId, accessKeySecret, endpoint, securityToken, bucketName },
      items.map(({ filePath }) => ({
        filePath: isAndroid ? filePath.replace(/^file:\/\/\//, '/') : filePath,
        objectKey: `${filePrefix}/${uuid()}-${options.randomId ?? ''}${extensionOf(filePath, options.format)}`,
      })),
    )
    const uploaded = await withTimeout(uploading, items.length * UPLOAD_TIMEOUT, () => new NoAnswer())
    return uploaded.map(file => ({ ...file, host }))
  }

  /**
   * Uploads one file and resolves with its key; undefined if the storage rejected it. Rejects if another user has signed
   * in meanwhile, who would get the picture or voice.
   */
  async storeFile(filePath: string, options?: UploadOptions): Promise<string | undefined> {
    const sender = UserCenter.userId()
    const [file] = await this.aliOSSupLoadAuto([{ filePath }], options)
    const user = UserCenter.userId()
    if (sender && user && user !== sender) throw new NoAnswer()
    return String(file?.result) === '1' ? file?.objectKey : undefined
  }
}

export const UploadService = new Uploads(
  ApiClient,
  MarketConfig.isGlobal ? TosUploader : undefined,
  uploadToOss,
)

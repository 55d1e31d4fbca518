import { MarketConfig } from '../../../config/MarketConfig'
import { filePath } from '../../../native/files/fileAddress'
import { files } from '../../../native/files/files'
import { ImageUploadStatus } from '../../../services/roles/RoleCreateEnums'
import { submitPicture } from '../../../services/roles/submitPicture'
import { TosUploader } from '../../../services/uploads/TosUploader'
import { UploadService } from '../../../services/uploads/UploadService'
import { AudioExtractor } from '../../../services/voices/AudioExtractor'
import { type BatchClient, messageOf } from './BatchClient'

const MEGABYTE = 1024 * 1024
const MOST_OF_A_PICTURE = 10
const MOST_OF_A_VOICE = 20
/** Names all temporary files, so that the next run finds those that a killed app left behind. */
const PREFIX = 'batch_'

const isAddress = (source: string) => /^https?:\/\//i.test(source)

/** Bytes that tell one format from another. */
const HEAD = 16

/** Whether a file begins like a PNG, JPEG or WebP. */
const isPicture = (head: Uint8Array) =>
  /^(\x89PNG|\xff\xd8\xff|RIFF.{4}WEBP)/s.test(String.fromCharCode(...head))

/**
 * Returns the audio format by the file's first bytes. Undefined for videos and unknown formats, whose audio track has
 * to be extracted.
 */
function soundFormat(head: Uint8Array): 'wav' | 'mp3' | 'm4a' | undefined {
  const text = String.fromCharCode(...head)
  if (text.startsWith('RIFF') && text.slice(8, 12) === 'WAVE') return 'wav'
  if (text.startsWith('ID3') || (head[0] === 0xff && (head[1]! & 0xe6) === 0xe2)) return 'mp3'
  if (text.slice(4, 12) === 'ftypM4A ') return 'm4a'
}

/** Downloads, checks and uploads pictures and voice samples, and deletes its temporary files. */
export class BatchMedia {
  readonly #client: BatchClient
  #made: string[] = []
  #count = 0

  constructor(client: BatchClient) {
    this.#client = client
  }

  /**
   * Uploads a picture and returns its storage key.
   * @param tag names the picture in errors about the file
   * @param label names the upload in retries and errors
   */
  async upload(source: string, tag: string, label = tag): Promise<string> {
    const path = isAddress(source) ? await this.#download(source, '图片') : filePath(source)
    try {
      if (!(await files.stat(path))) throw new Error(`${tag}图片文件读取失败：文件不存在`)
      await this.#check(path, MOST_OF_A_PICTURE, `${tag}图片文件`, `${tag}图片大小`)
      // A list from somebody else could name any file of the app.
      if (!isAddress(source) && !isPicture(await files.read(path, HEAD)))
        throw new Error(`${tag}图片文件读取失败：不是图片`)
      return await this.#store(path, label)
    } finally {
      await this.#remove(path)
    }
  }

  /** Uploads a picture of a role and has the server moderate it. */
  async uploadFor(characterNo: string, source: string, tag: string): Promise<string> {
    const key = await this.upload(source, tag, `图片（${tag}）`)
    await this.show(key, { scene: 'user_upload', characterNo }, [
      `上传图片含敏感信息被拦截（${tag}）`,
      `上传图片状态异常(${tag})`,
    ])
    return key
  }

  /** Has the server moderate an uploaded picture. Throws if it is refused. */
  async show(key: string, details: Parameters<typeof submitPicture>[1], [refused, failed]: [string, string]) {
    const answer = await submitPicture(key, details, this.#client)
    const { status } = answer
    if (status === ImageUploadStatus.VIOLATED) throw new Error(refused)
    if (status !== ImageUploadStatus.SUCCESS) throw new Error(`${failed}: ${status}`)
    return answer
  }

  /** Uploads an audio file, or the audio track of a video. */
  async uploadVoice(url: string): Promise<string> {
    const label = '音色样本'
    const sample = await this.#download(url, label, '.mp4')
    const format = soundFormat(await files.read(sample, HEAD))
    let sound = this.#newPath(`.${format ?? 'm4a'}`)
    try {
      this.#client.throwIfStopped()
      if (format) await files.move(sample, sound)
      else sound = await this.#extract(sample, sound)
      await this.#check(sound, MOST_OF_A_VOICE, label)
      return await this.#store(sound, label)
    } finally {
      await Promise.all([this.#remove(sample), this.#remove(sound)])
    }
  }

  async clean() {
    await Promise.all([...this.#made].map(this.#remove))
  }

  /** Deletes temporary files of earlier runs during which the app was closed. */
  async sweep() {
    const left = (await files.list(files.caches).catch(() => [])).filter(({ name }) =>
      name.startsWith(PREFIX),
    )
    await Promise.allSettled(left.map(({ name }) => files.remove(`${files.caches}/${name}`)))
    if (left.length) this.#client.log(`已清理 ${left.length} 个历史遗留的临时图片`)
  }

  #newPath(extension: string): string {
    const path = `${files.caches}/${PREFIX}${Date.now()}_${++this.#count}${extension}`
    this.#made.push(path)
    return path
  }

  async #download(url: string, label: string, extension = pictureExtension(url)): Promise<string> {
    this.#client.throwIfStopped()
    const path = this.#newPath(extension)
    try {
      await files.download(url, path, { signal: this.#client.signal })
    } catch (error) {
      await this.#remove(path)
      this.#client.throwIfStopped()
      const message = messageOf(error)
      // Native downloads report the HTTP status only in their message.
      const status = /\bHTTP \d+/.exec(message)?.[0]
      throw new Error(`${label}下载失败${status ? ` ${status}` : `：${message}`}`, { cause: error })
    }
    this.#client.throwIfStopped()
    return path
  }

  /** Returns the path of the file that was written: phones may choose another format, and so another extension. */
  async #extract(film: string, wanted: string): Promise<string> {
    this.#client.log('  正在提取音轨...')
    try {
      const path = filePath((await AudioExtractor.extractAudio(film, wanted)).uri)
      this.#made.push(path)
      return path
    } catch (error) {
      throw new Error(`提取音轨失败：${messageOf(error)}`, { cause: error })
    }
  }

  async #check(path: string, megabytes: number, label: string, sizeLabel = label) {
    const { size = 0 } = (await files.stat(path)) ?? {}
    if (!(size > 0)) throw new Error(`${label}为空`)
    if (size > megabytes * MEGABYTE) throw new Error(`${sizeLabel}超过${megabytes}MB`)
  }

  /** In the global market all retries upload to the same key. */
  async #store(path: string, label: string): Promise<string> {
    const { isGlobal } = MarketConfig
    const name = `${label} ${isGlobal ? 'TOS' : 'OSS'} 上传`
    const ownKey = TosUploader.createTosObjectKey(path)
    const key = await this.#client.retry(name, async () =>
      isGlobal ? TosUploader.uploadToTos(path, ownKey) : UploadService.storeFile(path),
    )
    if (!key?.trim()) throw new Error(`${name}失败：缺少对象路径`)
    return key
  }

  /** Deletes a temporary file; the user's own files are left alone. */
  #remove = async (path: string) => {
    if (!this.#made.includes(path)) return
    this.#made = this.#made.filter(other => other !== path)
    await files.remove(path).catch(() => {})
  }
}

const pictureExtension = (url: string): string =>
  /\.(png|jpe?g|webp)$/i.exec(url.split('?')[0]!)?.[0] ?? '.jpg'

import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { createLog } from '../../../core/log'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import type { PictureSize, TryOnRequest } from '../../../services/outfits/TryOnRequest'
import { Poller } from '../../../services/Poller'
import { uploadPicture } from '../../../services/pickers/pickPicture'
import { RecentWrite } from '../../../services/RecentWrite'
import { ApiClient } from '../../../services/requests/ApiClient'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { errorText } from '../../../services/Toast'

const log = createLog('TryOn')

/** The server's result: the person, cut out of the picture. */
interface TryOnResult {
  transparentImageUrl?: string
  originImageUrl?: string
  originImageObjectKey?: string
  paddedImageObjectKey?: string
  transparentImageObjectKey?: string
}
type Reply = TryOnResult & { taskId?: number | string | null; status?: string }

const FIELDS = [
  'transparentImageUrl',
  'originImageUrl',
  'originImageObjectKey',
  'paddedImageObjectKey',
  'transparentImageObjectKey',
] as const

/** Time-out for cancelling a task, which may delay leaving the screen. */
const CANCEL_TIMEOUT = 3 * SECOND

/** Returns the size as a field of a request; empty if it is unknown. */
export const locationOf = ({ originalW, originalH }: Partial<PictureSize> = {}) =>
  Number(originalW) > 0 && Number(originalH) > 0 ? { location: { size: { originalW, originalH } } } : {}

async function query(body: Record<string, unknown>, signal?: AbortSignal): Promise<Reply> {
  const url = '/api/character/queryClothingPreview'
  return (await ApiClient.query<Reply>(url, body, { signal })).data ?? {}
}

/**
 * Has the server cut the person out of a picture, and polls until it is done. The task is cancelled when the preview
 * closes.
 */
export class TryOn {
  readonly #request: TryOnRequest
  readonly #news = new Poller({ every: 3 * SECOND })
  /** A server that doesn't know the task yet says that it has failed. */
  readonly #begun = new RecentWrite()
  status: 'loading' | 'success' | 'failed' = 'loading'
  result: TryOnResult = {}
  /** Why it failed, as a message for the user. */
  reason = ''
  /** Object key or address of the uploaded picture; empty before the upload. */
  sourceKey: string
  #taskId?: number | string
  #starting?: Promise<void>
  #isOver = false
  /** Only the first failure to cancel keeps the user on the screen; the next attempt to leave succeeds. */
  #hasFailedToCancel = false

  constructor(request: TryOnRequest) {
    this.#request = request
    this.sourceKey = request.sourceImageUrl ?? (request.localImagePath ? '' : request.imageUrl)
    makeAutoObservable(this, { result: observableRef, sourceKey: false }, { autoBind: true })
  }

  get isComplete() {
    const { originImageObjectKey, paddedImageObjectKey, transparentImageObjectKey } = this.result
    return Boolean(originImageObjectKey && paddedImageObjectKey && transparentImageObjectKey)
  }

  /** Starts the task, or restarts it after a failure. */
  start(): Promise<void> {
    this.#starting ??= this.#run().finally(() => {
      this.#starting = undefined
    })
    return this.#starting
  }

  async #run() {
    this.status = 'loading'
    this.result = {}
    this.reason = ''
    try {
      await this.cancel()
      const { characterNo, clothNo, localImagePath, previewImageSize, croppedImageSize } = this.#request
      const known = localImagePath ? {} : await query({ characterNo, clothNo })
      if (this.#isOver) return
      if (known.transparentImageObjectKey && this.#isFromSource(known)) {
        this.#take({ ...known, status: 'success' })
        return
      }
      if (!this.sourceKey) this.sourceKey = await uploadPicture(localImagePath!)
      const { data } = await ApiClient.mutate<Reply>('/api/character/previewClothing', {
        characterNo,
        clothNo,
        sourceImageUrl: this.sourceKey,
        ...locationOf(previewImageSize ?? croppedImageSize),
      })
      if (data?.taskId == null) throw new Error(t('costumePreview.text.couldn_t_start_the_preview'))
      this.#taskId = data.taskId
      this.#begun.confirm()
      // The screen closed while the task started.
      if (this.#isOver) return await this.cancel()
      this.#follow()
    } catch (error) {
      this.#fail(error)
    }
  }

  /** The server keeps the last preview, also one of a picture that the user didn't take. */
  #isFromSource({ originImageObjectKey, originImageUrl }: TryOnResult) {
    // The addresses differ in their signatures, and perhaps in the size of the picture.
    const [source] = this.sourceKey.split('?', 1)
    return source === originImageObjectKey || source === originImageUrl?.split('?', 1)[0]
  }

  #follow() {
    background(this.#news.poll('task', this.#ask), 'ask for the preview')
  }

  /** Resolves with true once the task has ended. */
  #ask = async (signal: AbortSignal): Promise<boolean> => {
    try {
      const reply = await query({ taskId: this.#taskId }, signal)
      return !this.#begun.rejectsAsStale(() => reply.status === 'failed_retry') && this.#take(reply)
    } catch (error) {
      // The task continues on the server even if a response is lost.
      if (signal.aborted || error instanceof NoAnswer) throw error
      // Lost by the server, which would refuse to cancel it.
      this.#taskId = undefined
      this.#fail(error)
      return true
    }
  }

  #take(reply: Reply): boolean {
    const { status } = reply
    if (status === 'in_progress') {
      const { transparentImageUrl, transparentImageObjectKey, ...source } = reply
      this.#merge(source)
      return false
    }
    if (status !== 'success' && status !== 'failed_retry')
      throw new Error(t('costumePreview.text.unexpected_preview_task_status'))
    this.#taskId = undefined
    if (status === 'success' && !reply.transparentImageUrl)
      throw new Error(t('costumePreview.text.preview_result_image_not_found'))
    if (status === 'success') this.#merge(reply)
    runInAction(() => {
      this.status = status === 'success' ? 'success' : 'failed'
      if (status !== 'success') this.result = {}
    })
    return true
  }

  #merge(reply: Reply) {
    const news = FIELDS.flatMap(field => (reply[field] ? [[field, reply[field]] as const] : []))
    runInAction(() => (this.result = { ...this.result, ...Object.fromEntries(news) }))
  }

  #fail(error: unknown) {
    if (this.#isOver) return
    log.warn('no preview', { error })
    runInAction(() => (this.reason = errorText(error)))
    this.fail()
  }

  fail() {
    this.status = 'failed'
  }

  /** Continues polling when the screen appears again. */
  resume() {
    if (this.#taskId !== undefined && !this.#starting) this.#follow()
  }

  pause() {
    this.#news.stop('task')
  }

  /** Loads the results that exist so far. After a failure the last known ones are used. */
  async refreshResult() {
    await this.#starting
    if (this.#taskId !== undefined) await this.#news.poll('task', this.#ask).catch(() => {})
  }

  /** Cancels the running task, so that the server doesn't work for nothing. */
  async cancel() {
    const taskId = this.#taskId
    if (taskId === undefined) return
    try {
      const path = '/api/character/cancelClothingPreviewTask'
      await ApiClient.mutate(path, { taskId }, { timeout: CANCEL_TIMEOUT })
    } catch (error) {
      if (!this.#hasFailedToCancel && !this.#isOver) {
        this.#hasFailedToCancel = true
        throw error
      }
    }
    this.#taskId = undefined
    this.pause()
  }

  /** Called when the screen closes. */
  async end() {
    this.#isOver = true
    this.#news.end()
    await this.cancel()
  }
}
